// A side's clam: it opens when a special bubble can be had, and gives it to whoever presses it. In the adventure it
// holds the player's own power balls, to pick from; elsewhere the super that the meter has brought.
#pragma once
#include "engine/audio/clip.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"

class BubbleHolderUIController : public Control_Base<BubbleHolderUIController> {
public:
  Ref<Node> open, closed;  // the clam's two looks
  Ref<Image> m_BubbleSlot;
  Ref<Label> m_BubbleCounter;  // how many are left, or how full the meter is
  Ref<Node> m_BubbleSlotArrow;
  Ref<Clip> onSuperFullSound;

  void Show();  // for people who play here
  void Hide();
  void EquipSuper();    // bound to the clam
  void CyclePowerup();  // bound to the arrow: the next kind that the player owns

  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void OnModelStart();
  void ForceShow();
  void Cycle();
  void EquipPowerBall();
  bool IsAdventure() const;

  bool active = false;
  Model::BubbleTypes shown = Model::BubbleTypes::NA;

  SCENE_COMPONENT(BubbleHolderUIController, Control_Base<BubbleHolderUIController>)
};
