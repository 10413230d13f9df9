// What a canvas knows one by one: pictures and texts, the groups, clips and outlines around them, and the controls.
#pragma once
#include "engine/core/component.h"

struct CanvasItem;

class CanvasPart : public Component {
public:
  virtual void Join(CanvasItem& item) {}  // says what it is for the item of its node

  SCENE_COMPONENT(CanvasPart, Component)
};
