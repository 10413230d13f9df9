#include "game/widgets/swipe.h"

#include "engine/core/clock.h"
#include "engine/graphics/camera.h"
#include "engine/ui/canvas.h"
#include "engine/ui/control.h"
#include "engine/ui/graphic.h"
#include "engine/ui/touch_router.h"

void Swipe::OnFrame() {
  for (auto [key, swiped] : {std::pair{Key::Right, &left}, {Key::Left, &right}})
    if (Pressed(key, node)) swiped->Raise();
  for (auto& touch : input->touches) {
    if (touch.Down() && Touches(touch.place, node)) began[touch.finger] = touch.place;
    auto from = began.find(touch.finger);
    if (from == began.end()) continue;
    const Vec2 way = touch.place - from->second;
    const bool far = way.Length() >= screenSize->x / sensitivity;
    if (far || touch.Over()) began.erase(from);
    if (far && std::abs(way.x) > std::abs(way.y)) (way.x < 0 ? left : right).Raise();
    else if (!far && taps && touch.phase == Touch::Phase::Ended) Tap(touch.place);
  }
  if (input->wheel != Vec2()) Wheel();
}

void Swipe::Wheel() {
  if (now.real < rests || !Touches(input->pointer, node)) return;
  turned += input->wheel.x - input->wheel.y;
  if (std::abs(turned) < 1) return;
  rests = now.real + 0.25;
  (std::exchange(turned, 0.0f) > 0 ? left : right).Raise();
}

void Swipe::Tap(Vec2 place) {
  constexpr float middleCard = 300;  // half its width
  auto graphic = GraphicAt(place);
  auto control = graphic ? ControlAbove(graphic->node) : nullptr;
  if (control && control->Usable()) return;
  const float side = PixelsToNode(node, place).x - node->LocalBox().Middle().x;
  if (std::abs(side) > middleCard) (side > 0 ? left : right).Raise();
}

SCENE_NAMES(Swipe, left, right, sensitivity, taps)
