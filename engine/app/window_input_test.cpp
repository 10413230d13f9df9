#include "engine/app/window_input.h"

#include <SDL2/SDL_events.h>
#include <gtest/gtest.h>

#include <cstring>

#include "engine/ui/touch.h"

static std::string Press(SDL_Scancode place, SDL_Keycode letter, uint16_t with, const char* text) {
  input->strokes.clear();
  const SDL_Keysym key{.scancode = place, .sym = letter, .mod = with};
  SDL_Event down{.key = {.type = SDL_KEYDOWN, .state = SDL_PRESSED, .keysym = key}};
  SDL_Event written{.text = {.type = SDL_TEXTINPUT}};
  SDL_Event up{.key = {.type = SDL_KEYUP, .state = SDL_RELEASED, .keysym = key}};
  std::strcpy(written.text.text, text);
  TakeInput(down);
  if (*text) TakeInput(written);
  TakeInput(up);
  std::string all;
  for (const KeyStroke& stroke : input->strokes) {
    const bool letters = stroke.key >= Key::A && stroke.key <= Key::Z;
    if (stroke.Writes()) all += stroke.text;
    else if (stroke.down && stroke.command && letters) all += {'^', char('A' + int(stroke.key) - int(Key::A))};
  }
  return all;
}

TEST(WindowInput, ShortcutsWorkOnNonLatinAndFrenchKeyboards) {
  EXPECT_EQ(Press(SDL_SCANCODE_A, 0x444, KMOD_LCTRL, "ф"), "^A");  // Ukrainian
  EXPECT_EQ(Press(SDL_SCANCODE_V, 0x3c9, KMOD_LCTRL, "ω"), "^V");  // Greek
  EXPECT_EQ(Press(SDL_SCANCODE_Q, SDLK_a, KMOD_LCTRL, ""), "^A");  // French: the A is where others have the Q
  EXPECT_EQ(Press(SDL_SCANCODE_A, 0x444, KMOD_NONE, "ф"), "ф");
}
