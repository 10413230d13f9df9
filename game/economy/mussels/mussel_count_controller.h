// Shows the player's number of mussels: "6/8". Touching it offers more.
#pragma once
#include "engine/ui/label.h"

class MusselCountController : public Component {
public:
  void OnMusselChanged();
  void OnTimerChanged();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override { CancelAll(); }

private:
  Ref<Label> timerTxt;  // time until the next mussel; may be missing

  SCENE_COMPONENT(MusselCountController, Component)
};
