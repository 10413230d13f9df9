#include "engine/app/app.h"

#include <SDL2/SDL_video.h>
#include <gtest/gtest.h>

#include "engine/app/door.h"
#include "engine/ui/touch.h"

TEST(App, LetsTheScreenGoDarkOnceNobodyIsThere) {
  App app({.title = "Test", .window = false});
  auto mayGoDark = [&](float seconds) { return app.Step(seconds), app.Step(0.1f), bool(SDL_IsScreenSaverEnabled()); };
  EXPECT_FALSE(mayGoDark(100));
  EXPECT_TRUE(mayGoDark(100));
  input->Down(0, {100, 100});
  EXPECT_FALSE(mayGoDark(0.1f));
  EXPECT_FALSE(mayGoDark(1000)) << "a finger rests on it";
  input->Up(0);
  EXPECT_FALSE(mayGoDark(0.1f));
  EXPECT_TRUE(mayGoDark(200));
}
