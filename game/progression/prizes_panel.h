// What a won public match paid, on the page of its results.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class PrizesPanel : public Component {
public:
  Sequence ShowPrizes();  // and away again; nothing without a prize

private:
  Ref<Node> WagerPrize;
  Ref<Image> currency;
  Ref<Label> count;

  SCENE_COMPONENT(PrizesPanel, Component)
};
