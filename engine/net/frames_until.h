// For tests and tools without a running game: runs frames until a condition holds, so that replies can arrive.
#pragma once
#include <chrono>
#include <thread>

#include "engine/core/frame.h"

// False if the condition still doesn't hold after `seconds`.
template <class Holds> bool FramesUntil(Holds holds, double seconds = 10) {
  auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
  while (std::chrono::steady_clock::now() < end) {
    Frame(0.001f);
    if (holds()) return true;
    std::this_thread::sleep_for(std::chrono::microseconds(200));
  }
  return false;
}
