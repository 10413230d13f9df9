#include "game/ring_battle/scene/stage_title.h"

#include "engine/text/text.h"
#include "game/battle_model/view/view_core.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/language_manager.h"

void StageTitle::OnStart() {
  const GameMode mode = Character_GlobalInfo::gameMode;
  const bool extreme = mode == GameMode::ADVENTURE_EXTREME;
  if (!extreme && !IsAdventureBattle(mode)) return;
  const int stage = Character_GlobalInfo::stage_CurrentLevel();
  auto& title = *View_Core::Instance()->CountdownTime_Infinite->Get<Text>();
  title.fontSize = extreme ? 19 : 23;
  title.text = extreme       ? LanguageManager::GetText("LK.Classic.Extreme")
               : stage == 12 ? LanguageManager::GetText("LK.Classic.BossStage")
                             : LanguageManager::GetTextFormat("LK.Classic.Stage", {View_Core::Digits(stage, 2)});
  if (extreme) title.color = {1, 0.25f, 0.25f};
}

SCENE_NAMES(StageTitle)
