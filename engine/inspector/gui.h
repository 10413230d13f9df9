// Dear ImGui on our own floor: it draws through the game's painter and takes part of the game's input.
#pragma once
#include <memory>

#include "engine/core/frame.h"

class Batcher;
class Texture;

class Gui {
public:
  Gui();
  ~Gui();
  Gui(const Gui&) = delete;

  void TakeInput();  // what is meant for its windows, the game no longer sees
  void Begin();      // windows are described between these two, once a frame
  void End();

private:
  void Draw();

  std::shared_ptr<Texture> letters;
  std::unique_ptr<Batcher> painter;
  bool ready = false;                                       // something is described to be drawn
  FrameHook draw{FramePlace::Drawing, [this] { Draw(); }};  // after the game
};
