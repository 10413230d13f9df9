#include "game/battle_model/controls/mvc_bot2.h"

#include "engine/scene/scene.h"
#include "game/battle_model/controls/current_match.h"
#include "game/battle_model/controls/model_manager.h"
#include "game/battle_model/controls/quick_play_ai.h"
#include "game/battle_model/model/bot_profile.h"

using Model::Player;

bool MVC_Bot_Base::Plays(Player side) {
  auto bot = (side == Player::One ? P1Bot : P2Bot).value.Get();
  return bot && bot->Working();
}

void MVC_Bot_Base::Unregister() {
  for (auto side : {&P2Bot, &P1Bot})
    if (side->value == this) *side = Ref<MVC_Bot_Base>();
}

void MVC_Bot_Base::SetControlsPlayer2(bool two) {
  controlsPlayer2 = two;
  Unregister();
  (two ? P2Bot : P1Bot) = Ref<MVC_Bot_Base>(this);
  if (AutomaticMode != AutoBotModes::NA) NetworkControlMode = AutomaticMode;
}

void MVC_Bot2::SetControlsPlayer2(bool two) {
  MVC_Bot_Base::SetControlsPlayer2(two);
  registered = true;
  model = nullptr;
}

void MVC_Bot2::OnEnable() { Listen(Model::Model_Events::Instance().OnModelStart, &MVC_Bot2::OnModelStart); }

void MVC_Bot2::OnModelStart() { model = nullptr; }  // perhaps another one at the same place in memory

void MVC_Bot2::OnFixedStep() {
  auto match = CurrentMatch();
  if (!registered || !match || !match->ModelStarted || !Model_Manager::Instance()->Working()) return;
  if (std::exchange(model, match) != match) {
    bot.Settings = Settings;
    bot.Enhancer = Enhancer;
    bot.TakeSide(*match, ControlsPlayer2() ? Player::Two : Player::One);
    bot.OnModelStart();
  }
  bot.Step(fixedStepLength);
}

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

SCENE_NAMES(MVC_Bot_Base, SelectTheseCharacters, AutomaticMode)
SCENE_NAMES(MVC_Bot2)
