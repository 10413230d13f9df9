// A short notice about the player's record. It comes down from the upper edge, on the title to below the
// game's name, stays for 6 s and is destroyed. It takes no touches: buttons below it can be pressed.
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"

class RecordNotice : public Component {
public:
  static void Show(const char* text);

  void OnStart() override;
  void OnFrame() override;

private:
  Sequence way;
  Vec2 otherSize{500, 96};  // on the title, where it fits between both large fighters; once there, its usual size

  SCENE_COMPONENT(RecordNotice, Component)
};
