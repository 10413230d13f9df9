// A side's portrait, with the meter that fills towards a super around it.
#pragma once
#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/hud/bubble_holder_ui_controller.h"

class PlayerCharacterUIController : public Control_Base<PlayerCharacterUIController> {
public:
  Ref<Image> m_BackgroundMask, m_FillBar, m_CharacterMask, m_CharacterImage;  // from back to front: ground, meter, ring
  Ref<BubbleHolderUIController> m_BubbleHolder;
  Ref<Clip> stunBreakerSound;

  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void OnModelStart();
  void OnRevengeSuper(Model::Player id, Model::BubbleTypes type, Model::RevengeSuperEventState state);
  void OnStunBreak(Model::Player id, float level, Model::BubbleTypes loaded, Model::BubbleTypes spare);
  void OnGameResult(Model::GameResult result, bool afterFinished) { ResetRevengeState(); }
  void Pulse(bool on);
  void ResetRevengeState();

  float m_RevengeSuperFillPercent = 0;  // as shown: it follows the match's meter
  Tween pulse;

  SCENE_COMPONENT(PlayerCharacterUIController, Control_Base<PlayerCharacterUIController>)
};
