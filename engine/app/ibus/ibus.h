// Linux desktops take in Korean, Japanese and Chinese through ibus or fcitx5, which speaks ibus's language, too. SDL
// speaks with both, but doesn't hear which keys they give back, nor tell them that a field is a password's, and finds
// none that is started later. So this does it in SDL's place.
#pragma once
#include <SDL_events.h>
#include <SDL_rect.h>

#include <functional>
#include <string>

struct Ibus {
  // While this lives SDL, being started, finds no input method.
  class Hidden {
  public:
    Hidden();
    ~Hidden();

  private:
    std::string address, module;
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
