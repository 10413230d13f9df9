// Tells in a corner what became of the player's record: slides in, stays a moment, and is gone.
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

  SCENE_COMPONENT(RecordNotice, Component)
};
