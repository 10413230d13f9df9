// Tells in a corner that the server can't be reached and that nothing is lost: slides in, stays a moment, and is gone.
#pragma once
#include "engine/core/component.h"

class UnsavedNotice : public Component {
public:
  static void Show();

  void OnStart() override;

  SCENE_COMPONENT(UnsavedNotice, Component)
};
