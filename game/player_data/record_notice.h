// Tells in a corner what became of the player's record: slides in, stays a moment, and is gone.
#pragma once
#include "engine/core/component.h"

class RecordNotice : public Component {
public:
  static void Show(const char* text);

  void OnStart() override;

  SCENE_COMPONENT(RecordNotice, Component)
};
