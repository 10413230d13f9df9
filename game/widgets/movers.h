// Things that move by themselves: on and on, after others, around a point.
#pragma once
#include "engine/physics/collider.h"

class MoveToPointLoop : public Component {  // travels to where it stood at the start, again and again
public:
  Vec2 PosToTeleportBackTo;
  float speed = 100;  // units a second

  void OnStart() override;
  void OnFrame() override;

private:
  Vec2 PosToMoveTo;

  SCENE_COMPONENT(MoveToPointLoop, Component)
};

class UpdateTransformPosition : public Component {  // stays beside another thing
public:
  Ref<Node> m_TargetTransform;
  Vec2 m_TargetOffset;

  void OnStart() override;
  void OnFrame() override;

  SCENE_COMPONENT(UpdateTransformPosition, Component)
};

class PointTranslation : public Component {  // one unit a second along its own axis, and back when it meets something
public:
  void OnEnable() override;
  void OnFrame() override;

private:
  void StartAgain(Collider*) { node->SetWorldPosition({-3.66f, 0}); }

  SCENE_COMPONENT(PointTranslation, Component)
};

class Rotate : public Component {  // like a sign on a pole, 100 degrees a second
public:
  void OnStart() override { width = node->scale.x; }
  void OnFrame() override;

private:
  float width = 1, angle = 0;

  SCENE_COMPONENT(Rotate, Component)
};

class imagesRotate : public Component {  // also while the game stands still
public:
  float rotationSpeed = -10;  // degrees a second

  void OnFrame() override { node->angle += rotationSpeed * now.realDelta; }

  SCENE_COMPONENT(imagesRotate, Component)
};

class AutoRotate : public Component {
public:
  bool step = false;  // turns by jerks, one each `speed` seconds
  float angle = 0, speed = 1;

  void OnFrame() override;

private:
  float timer = 0;

  SCENE_COMPONENT(AutoRotate, Component)
};

class Animation1 : public Component {  // on a circle; a clip moves the angle
public:
  float angle = 0, midX = 0, midY = 0, radius = 0;

  void OnFrame() override;

  SCENE_COMPONENT(Animation1, Component)
};

class DelayAnimation : public Component {  // shows the first picture of its animation, and plays it later
public:
  float Delay = 1;  // of real time
  bool EnableChildrenAfterDelay = false;

  void OnStart() override;
  void OnFrame() override;

private:
  bool animationPlayed = false;

  SCENE_COMPONENT(DelayAnimation, Component)
};

class Swell : public Component {  // what stands on it rides a slow wave, one after another
public:
  float height = 6, seconds = 3, lag = 0.16f;  // how far up and down; of one wave; between neighbours

  void OnStart() override;
  void OnFrame() override;

private:
  std::vector<std::pair<Ref<Node>, float>> riders;  // and where they rest

  SCENE_COMPONENT(Swell, Component)
};
