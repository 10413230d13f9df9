#include "game/battle_model/controls/mvc_bot2.h"

#include "game/battle_model/controls/current_match.h"
#include "game/battle_model/controls/model_manager.h"

using Model::Player;

void MVC_Bot2::SetControlsPlayer2(bool two) {
  MVC_Bot_Base::SetControlsPlayer2(two);
  registered = true;
  model = nullptr;
}

void MVC_Bot2::OnEnable() { Listen(Model::Model_Events::Instance().OnModelStart, &MVC_Bot2::OnModelStart); }

// Makes the next step set up the bot again. It couldn't detect a new match that has the old one's address.
void MVC_Bot2::OnModelStart() { model = nullptr; }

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

SCENE_NAMES(MVC_Bot2)
