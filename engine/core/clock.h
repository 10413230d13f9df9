// What time it is in the game. Advanced once a frame; tests and scripted runs set it as they like.
#pragma once
#include <cmath>
#include <cstdint>

struct Clock {
  double time = 0;      // game time since the start; stands still at scale 0
  double real = 0;      // real time since the start
  float delta = 0;      // game time of this frame; inside a fixed step that step's length
  float realDelta = 0;  // the same, also while the game stands still
  float scale = 1;      // of game time; 0 stops the game
  uint64_t frame = 0;
  uint64_t fixedStep = 0;
  double sceneStart = 0;  // game time when the scene was loaded

  double SinceScene() const { return time - sceneStart; }
};
inline Clock now;

// From 0 to `length` and back, without end: what blinks and sways.
inline float PingPong(double time, float length) {
  return length - std::abs(float(std::fmod(time, 2.0 * length)) - length);
}

constexpr float fixedStepLength = 0.02f;
constexpr float longestDelta = 0.25f;    // after a longer frame, or a sleep, everything goes on where it was
constexpr double clockTolerance = 1e-5;  // sums of frame times miss round moments by a hair
