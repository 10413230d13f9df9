// Shows how many bubbles a side has left, below its score. Appears in the last seconds of a battle with a countdown,
// because the bubbles decide who wins at a timeout.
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
