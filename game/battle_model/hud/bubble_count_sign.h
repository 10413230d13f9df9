// Below a side's score: how many bubbles it has left. Shown in the last seconds of a battle with a clock, because they
// decide who wins when the time is up.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"

class BubbleCountSign : public Control_Base<BubbleCountSign> {
public:
  Ref<Node> sign;
  Ref<Image> bar;
  Ref<Label> count;

  void OnFrame() override;

private:
  bool ShouldShow() const;

  SCENE_COMPONENT(BubbleCountSign, Control_Base<BubbleCountSign>)
};
