#include "game/battle_model/hud/bubble_count_sign.h"

#include "game/battle_model/controls/model_manager.h"
#include "game/battle_model/controls/occasion.h"
#include "game/battle_model/model/model_core.h"
#include "game/characters/clan_art.h"

bool BubbleCountSign::ShouldShow() const {
  static constexpr float LAST_SECONDS = 20;
  auto match = Model();
  return match && match->gamePhase == Model::GamePhase::Gameplay && match->TimeLeft() > -1 &&
         match->TimeLeft() <= LAST_SECONDS && match->RozAzOr_CurrentPhase == Model::RozAzOr_Phase::NA &&
         Occasion::Current().ShowsScore() && !Model_Manager::Instance()->OtherRules();
}

void BubbleCountSign::OnFrame() {
  const bool show = ShouldShow();
  sign->SetActive(show);
  if (!show) return;
  auto& player = *PlayerModel();
  int places = 0;
  for (auto ring : player.Rings) places += int(ring.size());
  bar->picture = Get<Picture>("Hud/CountFill" + ClanArt::Of(player.Clan).creature);
  bar->fill = float(player.BubbleCount()) / float(std::max(places, 1));
  count->text = std::to_string(player.BubbleCount());
}

SCENE_NAMES(BubbleCountSign, sign, bar, count)
