// Who plays a side of the battle by itself: a computer, or a test. It may come long before the match.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/battle_model/model/game_result.h"
#include "game/foundation/character_name_id.h"

class MVC_Bot_Base : public Component {
public:
  enum class AutoBotModes { NA = 0, ServerOnly = 1, ClientOnly = 2 };

  // Who plays a side by itself. Fingers leave that side alone while its computer is at work.
  static inline Global<Ref<MVC_Bot_Base>> P1Bot, P2Bot;
  static inline Global<AutoBotModes> NetworkControlMode{AutoBotModes::NA};  // online play without a person
  static bool Plays(Model::Player side);

  std::vector<CharacterNameID> SelectTheseCharacters;  // of which automatic play takes one
  AutoBotModes AutomaticMode = AutoBotModes::NA;

  bool ControlsPlayer2() const { return controlsPlayer2; }
  virtual void SetControlsPlayer2(bool two);  // registers it for that side

private:
  void Unregister();

  bool controlsPlayer2 = false;

  SCENE_COMPONENT(MVC_Bot_Base, Component)
};
SCENE_ENUM(MVC_Bot_Base::AutoBotModes, NA, ServerOnly, ClientOnly)
