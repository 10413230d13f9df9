// One frame of the game, and the places where other folders join it.
#pragma once
#include <functional>
#include <memory>

void Frame(float realSeconds);  // everything that happens, once

// Where a frame lets others work. Within one place those that joined first run first.
enum class FramePlace {
  Input,    // touches, keys, the pause notice
  Physics,  // once a fixed step: bodies move, contacts are told
  Tweens,
  Animations,  // clips and their events
  Particles,
  NewTweens,  // the first moment of those that were made since
  Layout,
  Drawing,
  SceneChange,  // the frame is over
};

// A part of the frame for as long as it lives: `static const FrameHook draw(FramePlace::Drawing, DrawAll);`
class FrameHook {
public:
  FrameHook(FramePlace place, std::function<void()> run);
  ~FrameHook();
  FrameHook(const FrameHook&) = delete;

private:
  FramePlace place;
  std::shared_ptr<std::function<void()>> run;
};

// Between frames: as if the program had just started. No nodes, no tasks, clocks at 0, each Global at its first value.
void ResetAll();
