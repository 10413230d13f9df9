#include "engine/app/window_place.h"

#include <SDL.h>

#include <algorithm>
#include <array>
#include <cstdio>
#include <memory>
#include <vector>

#include "engine/app/single_instance.h"
#include "engine/resources/preferences.h"

namespace {
const char placeKey[] = "window", stateKey[] = "windowState";
enum State { Normal, Maximized, Fullscreen };

using ScreenArea = std::array<int, 4>;  // the usable area of a screen: left, top, width, height

struct Placed {
  SDL_Window* window = nullptr;
  std::unique_ptr<SingleInstance> slot;  // a lock with a number that no other open window of the game has
  int shift = 0;                         // moves the window by this many pixels, so that it covers no other one
  bool given = false;                    // the window's size is for this start only
  std::vector<ScreenArea> screens;       // usable areas of all screens at the last check
  SDL_Point chosenSize{}, fittedSize{};  // the size that the player chose, and the part of it that fits on the screen
};
Placed placed;

void TakeSlot() {
  constexpr int slots = 8, step = 48;
  for (int i = 0; i < slots && !placed.slot; i++) {
    auto slot = std::make_unique<SingleInstance>("seat " + std::to_string(i));
    if (slot->IsFirst()) placed.slot = std::move(slot), placed.shift = i * step;
  }
}

State StateNow() {
  const Uint32 flags = SDL_GetWindowFlags(placed.window);
  return flags & SDL_WINDOW_FULLSCREEN_DESKTOP ? Fullscreen : flags & SDL_WINDOW_MAXIMIZED ? Maximized : Normal;
}

// SDL may still list a screen that has been switched off. Its usable area is then empty.
std::vector<ScreenArea> ScreenAreas() {
  std::vector<ScreenArea> screens;
  for (int i = 0; i < SDL_GetNumVideoDisplays(); i++)
    if (SDL_Rect screen; SDL_GetDisplayUsableBounds(i, &screen) == 0)
      screens.push_back({screen.x, screen.y, screen.w, screen.h});
  return screens;
}

SDL_Rect Place() {
  SDL_Rect at;
  SDL_GetWindowPosition(placed.window, &at.x, &at.y);
  SDL_GetWindowSize(placed.window, &at.w, &at.h);
  return at;
}

int Shared(const ScreenArea& screen, const SDL_Rect& window) {  // pixels of the window on that screen
  const SDL_Rect whole{screen[0], screen[1], screen[2], screen[3]};
  SDL_Rect common{};
  return SDL_IntersectRect(&whole, &window, &common) ? common.w * common.h : 0;
}

// The screen that shows the largest part of the window; the first one if none shows any of it; all zero without
// screens.
ScreenArea ScreenOf(const SDL_Rect& window) {
  ScreenArea best{};
  for (const ScreenArea& screen : placed.screens)
    if (screen[2] > 0 && (best[2] == 0 || Shared(screen, window) > Shared(best, window))) best = screen;
  return best;
}

void FitToScreen() {
  SDL_Rect at = Place();
  const auto [x, y, width, height] = ScreenOf(at);
  if (width == 0) return;
  if (at.w == placed.fittedSize.x && at.h == placed.fittedSize.y)
    at.w = placed.chosenSize.x, at.h = placed.chosenSize.y;
  else placed.chosenSize = {at.w, at.h};
  int top = 0, left = 0, bottom = 0, right = 0;
  SDL_GetWindowBordersSize(placed.window, &top, &left, &bottom, &right);
  at.w = std::min(at.w, width - left - right), at.h = std::min(at.h, height - top - bottom);
  placed.fittedSize = {at.w, at.h};
  SDL_SetWindowSize(placed.window, at.w, at.h);
  auto within = [](int place, int from, int to) { return std::max(from, std::min(place, to)); };
  SDL_SetWindowPosition(placed.window, within(at.x, x + left, x + width - right - at.w),
                        within(at.y, y + top, y + height - bottom - at.h));
}

void WatchScreens() {
  auto screens = ScreenAreas();
  const bool changed = screens != std::exchange(placed.screens, screens);
  const bool lost = std::ranges::none_of(screens, [](const ScreenArea& screen) { return Shared(screen, Place()) > 0; });
  const State state = StateNow();
  if (state == Fullscreen && changed) SetFullscreen(false), SetFullscreen(true);  // moves it to a connected screen
  if (state == Normal && (changed || lost)) FitToScreen();
}
}  // namespace

void RestoreWindowPlace(SDL_Window* window, bool given) {
  placed.window = window;
  placed.given = given;
  if (!placed.slot) TakeSlot();
  SDL_PumpEvents();  // updates the size of the window's borders
  SDL_Rect at = Place();
  auto& preferences = Preferences::Current();
  if (!given) std::sscanf(preferences.Text(placeKey).c_str(), "%d %d %d %d", &at.x, &at.y, &at.w, &at.h);
  SDL_SetWindowSize(window, std::max(at.w, 160), std::max(at.h, 120));
  SDL_SetWindowPosition(window, at.x + placed.shift, at.y + placed.shift);
  placed.screens.clear();
  WatchScreens();
  const int state = given ? int(Normal) : preferences.Integer(stateKey);
  if (state == Maximized) SDL_MaximizeWindow(window);
  if (state == Fullscreen) SetFullscreen(true);
}

void SaveWindowPlace() {
  if (!placed.window || SDL_GetWindowFlags(placed.window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN)) return;
  WatchScreens();
  if (placed.given) return;
  const State state = StateNow();
  auto& preferences = Preferences::Current();
  preferences.Set(stateKey, int(state));
  if (state != Normal) return;  // keeps the saved place, for when the window returns to it
  const SDL_Rect at = Place();
  char text[64];
  std::snprintf(text, sizeof text, "%d %d %d %d", at.x - placed.shift, at.y - placed.shift, at.w, at.h);
  preferences.Set(placeKey, text);
}

bool IsFullscreen() { return placed.window && StateNow() == Fullscreen; }
void SetFullscreen(bool on) {
  if (placed.window) SDL_SetWindowFullscreen(placed.window, on ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
}
