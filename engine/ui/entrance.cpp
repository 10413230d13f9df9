#include "engine/ui/entrance.h"

#include "engine/motion/moves.h"
#include "engine/ui/canvas.h"
#include "engine/ui/touch.h"

constexpr float enterTime = 0.35f, growTime = 0.25f, leaveTime = 0.18f, turnTime = 0.05f;

void Entrance::OnCreate() { home = PlaceOf(node), size = node->scale; }

void Entrance::OnFrame() {
  if (tween.Playing() && input->AnythingPressed()) Finish();
}

void Entrance::OnDisable() {
  tween.Kill();
  Put(1);
}

// The object's offset at the start of its entrance: a whole canvas away, which is always out of sight.
Vec2 Entrance::Outside() const {
  auto canvas = CanvasOf(node);
  Vec2 all = canvas ? canvas->Size() : Canvas::least;
  switch (from) {
    case From::Left: return {-all.x, 0};
    case From::Right: return {all.x, 0};
    case From::Top: return {0, all.y};
    case From::Bottom: return {0, -all.y};
    case From::Place: return {};
  }
  return {};
}

void Entrance::Put(float share) {
  progress = share;
  if (from == From::Place) node->scale = size * std::max(share, 0.0f);
  else PlaceOf(node) = home + Outside() * (1 - share);
}

Tween Entrance::Enter() {
  tween.Kill();
  bool grows = from == From::Place;
  Put(grows ? 0.8f : 0);
  tween = Tween::To<float>(
      this, [this] { return progress; }, [this](float share) { Put(share); }, 1, grows ? growTime : enterTime);
  return tween.Ease(Ease::OutBack).Delay(turn * turnTime).RealTime();
}

Tween Entrance::Leave() {
  tween.Kill();
  tween = Tween::To<float>(this, [this] { return progress; }, [this](float share) { Put(share); }, 0, leaveTime);
  return tween.Ease(Ease::InQuad).RealTime().Done(this, [this] {
    node->SetActive(false);
    gone.Raise();
  });
}

void Entrance::Finish() { tween.Complete(); }

void Pulse::OnEnable() {
  home = node->scale;
  tween = Scale(node, home * (1 + by), seconds / 2).Ease(Ease::InOutSine).Loops(Forever, Loop::BackAndForth).RealTime();
}

void Pulse::OnDisable() {
  tween.Kill();
  node->scale = home;
}

SCENE_NAMES(Entrance, from, turn, gone, Finish)
SCENE_NAMES(Pulse, by, seconds)
