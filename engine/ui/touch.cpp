#include "engine/ui/touch.h"

#include <algorithm>

#include "engine/core/frame.h"

Global<Input> input;
Global<Typing> typing;

static const FrameHook forget(FramePlace::SceneChange, [] { input->NextFrame(); });

bool Input::Take(Key key) {
  const bool pressed = Pressed(key);
  std::erase_if(strokes, [key](auto& stroke) { return stroke.key == key; });
  return pressed;
}

bool Input::TakeBack() {
  const bool escape = Take(Key::Escape);
  return Take(Key::Back) || escape;
}

bool Input::Pressed(Key key) const {
  return std::any_of(strokes.begin(), strokes.end(),
                     [key](const KeyStroke& s) { return s.key == key && s.down && !s.repeat; });
}

bool Input::AnythingPressed() const {
  return std::any_of(touches.begin(), touches.end(), [](const Touch& t) { return t.Down(); }) ||
         std::any_of(strokes.begin(), strokes.end(), [](const KeyStroke& s) { return s.down && !s.repeat; });
}

const Touch* Input::First() const { return touches.empty() ? nullptr : &touches.front(); }

Touch* Input::Find(int finger) {
  auto at = std::find_if(touches.begin(), touches.end(), [finger](const Touch& t) { return t.finger == finger; });
  return at == touches.end() ? nullptr : &*at;
}

void Input::Down(int finger, Vec2 place) {
  if (finger == Touch::Mouse) pointer = place;
  if (auto last = Find(finger)) touches.erase(touches.begin() + (last - touches.data()));  // its end got lost
  touches.push_back({.finger = finger, .place = place});
}

void Input::Move(int finger, Vec2 place) {
  if (finger == Touch::Mouse) pointer = place, hovers = true;
  auto touch = Find(finger);
  if (!touch || touch->Over()) return;
  touch->delta += place - touch->place;
  touch->place = place;
  if (touch->phase == Touch::Phase::Stationary) touch->phase = Touch::Phase::Moved;
}

void Input::Up(int finger) {
  auto touch = Find(finger);
  if (!touch || touch->Over()) return;
  if (touch->Down()) touch->lifted = true;
  else touch->phase = Touch::Phase::Ended;
}

void Input::Cancel(int finger) {
  if (auto touch = Find(finger)) touch->phase = Touch::Phase::Cancelled;
}

void Input::Stroke(KeyStroke stroke) {
  strokes.push_back(stroke);
  held[size_t(stroke.key)] = stroke.down;
}

void Input::Write(const std::string& letters) { strokes.push_back({.down = false, .text = letters}); }

void Input::Compose(const std::string& letters) {
  strokes.push_back({.down = false, .text = letters, .composing = true});
}

void Input::NextFrame() {
  strokes.clear();
  wheel = {};
  rightClick = false;
  std::erase_if(touches, [](const Touch& touch) { return touch.Over(); });
  for (auto& touch : touches) {
    touch.phase = touch.lifted ? Touch::Phase::Ended : Touch::Phase::Stationary;
    touch.delta = {};
  }
}
