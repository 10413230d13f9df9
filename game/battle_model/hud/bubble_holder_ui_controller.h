// A side's clam: it opens when a special bubble can be had, and gives it to whoever presses it. In the adventure it
// holds the player's own power balls, to pick from; elsewhere the super that the meter has brought.
#pragma once
#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/model/bubble_types.h"

class RevengeCharacterInformation;

class BubbleHolderUIController : public Control_Base<BubbleHolderUIController> {
public:
  Ref<Node> m_RectTransform;  // the open clam, which comes up from below
  Ref<Node> closed;           // what lies there meanwhile
  Ref<Image> m_BubbleSlot, m_BubbleSlotGlow;
  Ref<Node> m_BubbleSlotArrow;                                     // leads to the next kind
  Ref<Label> m_BubbleCounter;                                      // how many are left
  Ref<Label> m_MeterText;                                          // how full the side's meter is, on the closed one
  Ref<Label> m_BubbleTypeText;                                     // the ball's name
  Ref<RevengeCharacterInformation> m_RevengeCharacterInformation;  // its record of the side's super is the holder's too
  Ref<Clip> onSuperFullSound;

  void Show();  // for people who play here
  void Hide(bool shouldWait);
  void EquipSuper();    // bound to the clam
  void CyclePowerup();  // bound to the arrow: the next kind that the player owns

  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void OnModelStart();
  void ForceShow();
  void Initialize();
  void CyclePowerUpSFX(bool playButtonSound);
  void EquipPowerBall();
  void RefreshArrowAndCount();
  Routine AnimateText(float swapRate);
  bool IsAdventure() const;
  Model::BubbleTypes& Shown() const;

  bool active = false;
  Tween slide;

  SCENE_COMPONENT(BubbleHolderUIController, Control_Base<BubbleHolderUIController>)
};
