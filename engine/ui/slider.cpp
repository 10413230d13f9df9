#include "engine/ui/slider.h"

#include "engine/ui/canvas.h"

void Slider::Set(float next) {
  float last = value;
  SetSilently(next);
  if (value != last) changed.Raise(value);
}

void Slider::SetSilently(float next) {
  if (whole) next = std::nearbyint(next);
  value = std::clamp(next, std::min(least, most), std::max(least, most));
}

float Slider::Share() const { return most == least ? 0 : std::clamp((value - least) / (most - least), 0.0f, 1.0f); }

void Slider::OnCreate() { Show(); }

void Slider::OnFrame() {
  if (Share() != shown) Show();
}

void Slider::OnTouchDown(const Touch& touch) { OnTouchMove(touch); }

void Slider::OnTouchMove(const Touch& touch) {
  Vec2 at = ShareAt(node, touch.place);
  float share = Upright() ? at.y : at.x;
  if (way == Way::Left || way == Way::Down) share = 1 - share;
  Set(least + (most - least) * std::clamp(share, 0.0f, 1.0f));
}

void Slider::OnTouchUp(const Touch& touch, bool) {
  OnTouchMove(touch);
  chosen.Raise(value);
}

void Slider::OnTouchLost(const Touch&) { chosen.Raise(value); }

bool Slider::TakesDrag(Vec2 move) const { return (std::abs(move.y) > std::abs(move.x)) == Upright(); }

void Slider::Show() {
  shown = Share();
  bool backwards = way == Way::Left || way == Way::Down;
  float at = backwards ? 1 - shown : shown;
  auto axis = Upright() ? &Vec2::y : &Vec2::x;
  if (knob) knob->rect->anchorMin.*axis = knob->rect->anchorMax.*axis = at;
  if (filled) filled->rect->anchorMin.*axis = backwards ? at : 0, filled->rect->anchorMax.*axis = backwards ? 1 : at;
}

SCENE_NAMES(Slider, least, most, value, whole, way, changed, chosen, knob, filled, Set, SetSilently)
