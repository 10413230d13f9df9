// Shows when the next shot is ready: a ring that fills, then turns green. While the lesson only shows it, the fighter
// shoots by himself.
#pragma once
#include "engine/ui/image.h"

class RechargingAnimationScript : public Component {
public:
  Ref<Image> ring;
  Ref<Node> reloads, ready;  // one of them is seen

  void OnEnable() override;
  void OnLateFrame() override;

private:
  Routine RechargingAnimFunction();

  SCENE_COMPONENT(RechargingAnimationScript, Component)
};
