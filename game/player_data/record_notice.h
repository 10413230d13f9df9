// A short notice about the player's record. It slides in from the upper edge, stays for 6 s and is destroyed. On the
// title screen it stays below the game's name. It takes no touches: buttons below it can be pressed.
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
  // The notice has two sizes: one for the title screen, where it fits between the two large fighters, and one for all
  // other scenes. This is the size that isn't in use.
  Vec2 otherSize{500, 96};

  SCENE_COMPONENT(RecordNotice, Component)
};
