// Circles and boxes in the world that tell when they begin and cease to touch. They push nothing: what a touch means is
// up to who listens. Looked at after each fixed step.
#pragma once
#include "engine/core/component.h"

class Collider : public Component {
public:
  Vec2 size{1, 1};  // before the node's own scale; a circle is as wide as the x of it
  Vec2 offset;
  bool round = true;

  Event<Collider*> met, parted;

  bool Touches(const Collider& other) const;
  bool IsTouching(const Collider& other) const;  // as last told

  void OnEnable() override;
  void OnDisable() override;

private:
  struct Shape {  // a box of half sizes along its two directions; a circle has none of them and a radius
    Vec2 middle, right, up;
    float radius;
    Vec2 Nearest(Vec2 point) const;  // of the box to that point
  };
  Shape InWorld() const;
  static void TellAll();
  void Tell(Collider& other, bool touching);

  std::vector<Ref<Collider>> touching;

  SCENE_COMPONENT(Collider, Component)
};
