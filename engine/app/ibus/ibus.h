// Most desktops take in Korean, Japanese and Chinese through ibus. SDL speaks with it, too, but doesn't hear which keys
// it gives back: who writes Korean would have no digits, no Enter, no Tab and no Ctrl+V. So this does it in SDL's
// place.
#pragma once
#include <SDL_events.h>
#include <SDL_rect.h>

#include <functional>
#include <string>

struct Ibus {
  // While this lives SDL, being started, finds no ibus.
  class Hidden {
  public:
    Hidden();
    ~Hidden();

  private:
    std::string address;
    bool hides = false;
  };

  static void Open(const SDL_Rect& place, bool secret);  // of the text field, on the desktop
  static void Close();
  static void Hear();               // in each frame: letters may also be picked with the mouse, from its own window
  static void LookHere(bool here);  // the window has the keyboard, or lost it
  // Whether a letter comes of this key, and SDL's own events about it don't count.
  static bool Takes(const SDL_SysWMmsg& message);

  static std::function<void(const std::string&)> write, compose;  // what comes of them
};
