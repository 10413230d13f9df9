#include "game/widgets/movers.h"

#include "engine/graphics/animation/animation.h"
#include "engine/motion/moves.h"

static Vec2 Direction(float degrees) {
  const float turn = degrees * float(M_PI / 180);
  return {std::cos(turn), std::sin(turn)};
}

void MoveToPointLoop::OnStart() { PosToMoveTo = PlaceOf(node); }

void MoveToPointLoop::OnFrame() {
  Vec2& place = PlaceOf(node);
  Vec2 way = PosToMoveTo - place;
  float length = way.Length(), step = speed * now.delta;
  if (length == 0) place = PosToTeleportBackTo;
  else place = length <= step ? PosToMoveTo : place + way * (step / length);
}

void UpdateTransformPosition::OnStart() {
  if (!m_TargetTransform) Destroy(this);
}
void UpdateTransformPosition::OnFrame() {
  if (m_TargetTransform) node->SetWorldPosition(m_TargetTransform->WorldPosition() + m_TargetOffset);
}

void PointTranslation::OnEnable() {
  if (auto body = node->Get<Collider>()) Listen(body->touchBegan, &PointTranslation::StartAgain);
}
void PointTranslation::OnFrame() { PlaceOf(node) = PlaceOf(node) + Direction(node->angle) * now.delta; }

void Rotate::OnFrame() {
  angle += 100 * now.delta;
  node->scale.x = width * Direction(angle).x;
}

void AutoRotate::OnFrame() {
  if (!step) {
    node->angle += angle * speed * now.delta;
  } else if ((timer += now.delta) > speed) {
    timer -= speed;
    node->angle += angle;
  }
}

void Animation1::OnFrame() { node->SetWorldPosition(Vec2{midX, midY} + Direction(angle) * radius); }

void DelayAnimation::OnStart() {
  auto animation = node->Get<Animation>();
  animation->playsAtOnce = false;
  animation->Play();
  animation->Sample(animation->State(), 0);
  animation->Stop();
}

void DelayAnimation::OnFrame() {
  if (animationPlayed || (Delay -= now.realDelta) > 0) return;
  animationPlayed = true;
  node->Get<Animation>()->Play();
  if (!EnableChildrenAfterDelay) return;
  for (auto child : node->Children()) child->SetActive(true);
}

void Swell::OnStart() {
  for (auto child : node->Children()) riders.emplace_back(child, child->rect->position.y);
}

void Swell::OnFrame() {
  float turn = float(std::fmod(now.real, double(seconds)));
  for (size_t i = 0; i < riders.size(); i++)
    if (auto& [rider, rest] = riders[i]; rider)
      rider->rect->position.y = rest + height * std::sin((turn - float(i) * lag) / seconds * float(2 * M_PI));
}

SCENE_NAMES(MoveToPointLoop, PosToTeleportBackTo, speed)
SCENE_NAMES(UpdateTransformPosition, m_TargetTransform, m_TargetOffset)
SCENE_NAMES(PointTranslation)
SCENE_NAMES(Rotate)
SCENE_NAMES(imagesRotate, rotationSpeed)
SCENE_NAMES(AutoRotate, step, angle, speed)
SCENE_NAMES(Animation1, angle, midX, midY, radius)
SCENE_NAMES(DelayAnimation, Delay, EnableChildrenAfterDelay)
SCENE_NAMES(Swell, height, seconds, lag)
