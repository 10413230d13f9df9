// Shows when the next shot is ready: a ring that fills, then turns green. Also makes the fighter
// shoot automatically during the demonstration.
#pragma once
#include "engine/ui/image.h"

class RechargingAnimationScript : public Component {
public:
  Ref<Image> ring;
  Ref<Node> reloads, ready;  // `reloads` is shown until the fighter can shoot, then `ready`

  void OnEnable() override;
  void OnLateFrame() override;

private:
  Routine RechargingAnimFunction();

  SCENE_COMPONENT(RechargingAnimationScript, Component)
};
