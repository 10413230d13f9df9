#include "game/battle_model/controls/quick_play_ai.h"

#include "engine/scene/scene.h"
#include "game/battle_model/controls/mvc_bot2.h"
#include "game/battle_model/model/bot_profile.h"

void QuickPlayAiSettings::SetDificulty(int adventureLevel) {
  RemoveQuickPlayBot();
  auto node = new Node("Quick Play AI");
  KeepAcrossScenes(node);
  auto bot = node->Add<MVC_Bot2>();
  quickPlayBot = Ref<MVC_Bot_Base>(bot);
  bot->Settings = Model::MVC_Bot_Profile::GetAdventureModeBot(adventureLevel);
  bot->SetControlsPlayer2(true);
}

void QuickPlayAiSettings::RemoveQuickPlayBot() {
  if (auto bot = quickPlayBot.value.Get()) Destroy(bot->node);
  quickPlayBot = Ref<MVC_Bot_Base>();
}
