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
  // The size for the title screen, where the notice fits between both large fighters. While the notice is shown there,
  // this holds its size for other scenes.
  Vec2 otherSize{500, 96};

  SCENE_COMPONENT(RecordNotice, Component)
};
