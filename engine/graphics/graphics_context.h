// The window with its OpenGL ES 2 context, or a context that draws into memory where there is no display.
#pragma once
#include <string>

#include "engine/core/geometry.h"

struct SDL_Window;

class GraphicsContext {
public:
  // Throws std::runtime_error with the reason. `window` false: draws into memory.
  GraphicsContext(const std::string& title, Vec2 size, bool window);
  ~GraphicsContext();
  GraphicsContext(const GraphicsContext&) = delete;

  SDL_Window* Window() const { return window; }
  Vec2 PixelSize() const;
  void SetIcon(const std::string& file);  // a PNG
  void Show();                            // what was drawn
  void WaitForDisplay(bool on);           // in Show, so that no frame is torn or wasted; on at first
  void Renew();  // the old context is lost: makes a new one, and everything is brought to it when next drawn

  // Counts up with each context, 0 while there is none: what was made in another one is gone.
  static uint32_t Current() { return current; }
  static bool Software() { return software; }  // the processor draws, where there is no graphics card

private:
  bool MakeContext();

  SDL_Window* window = nullptr;
  void* context = nullptr;
  bool waits = true;
  static inline uint32_t current = 0, last = 0;
  static inline bool software = false;
};
