// The bot in a battle scene. It plays one side of the current match, with the skills in its settings.
#pragma once
#include "game/battle_model/controls/mvc_bot_base.h"
#include "game/battle_model/model/model_bot.h"

class MVC_Bot2 : public MVC_Bot_Base {
public:
  std::optional<Model::MVC_Bot2_Settings> Settings;  // without settings it does nothing
  std::optional<Model::MVC_Bot2_Settings::EnhancerChoice> Enhancer;

  void SetControlsPlayer2(bool two) override;

  void OnEnable() override;
  void OnFixedStep() override;

private:
  void OnModelStart();

  Model::Model_Bot bot;
  bool registered = false;
  const Model::Model_Core* model = nullptr;  // the match that it is playing

  SCENE_COMPONENT(MVC_Bot2, MVC_Bot_Base)
};
