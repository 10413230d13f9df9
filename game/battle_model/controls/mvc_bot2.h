// The computer's hand in a battle scene: plays one side of whatever match the scene has, as well as its settings say.
#pragma once
#include "engine/core/component.h"
#include "game/battle_model/model/model_bot.h"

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

class MVC_Bot2 : public MVC_Bot_Base {
public:
  std::optional<Model::MVC_Bot2_Settings> Settings;  // without them it does nothing
  std::optional<Model::MVC_Bot2_Settings::EnhancerChoice> Enhancer;

  void SetControlsPlayer2(bool two) override;

  void OnEnable() override;
  void OnFixedStep() override;

private:
  void OnModelStart();

  Model::Model_Bot bot;
  bool registered = false;
  const Model::Model_Core* model = nullptr;  // that it has taken its side in

  SCENE_COMPONENT(MVC_Bot2, MVC_Bot_Base)
};

// The computer that quick play and practice meet. It stays between scenes until the menus let it go.
class QuickPlayAiSettings {
public:
  static inline Global<Ref<MVC_Bot2>> quickPlayBot;

  static void SetupQuickPlayBot() { SetDificulty(0); }
  static void SetDificulty(int adventureLevel);
  static void RemoveQuickPlayBot();
};
