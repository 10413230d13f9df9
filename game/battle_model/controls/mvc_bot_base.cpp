#include "game/battle_model/controls/mvc_bot_base.h"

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

SCENE_NAMES(MVC_Bot_Base, SelectTheseCharacters, AutomaticMode)
