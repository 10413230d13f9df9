#include "game/widgets/swipe.h"

#include "engine/graphics/camera.h"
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
  }
}

SCENE_NAMES(Swipe, left, right, sensitivity)
