#include "engine/inspector/inspector.h"

#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "tests/play/game.h"

TEST(PlayInspector, InspectorWindowBlocksTouchesBehindIt) {
  Game game({"--scene", "Gallery"});
  game.Press("TabControls");
  game.PressKey(Key::F12);
  game.Wait(0.1f);
  game.TakePicture("build/pictures/inspector.png");
  game.timeout = 0.5f;
  game.Press("TabButtons");  // the inspector covers the button and must block this press
  EXPECT_FALSE(game.Sees("Buttons/Play"));
  game.PressKey(Key::F12);
  game.Press("TabButtons");
  EXPECT_TRUE(game.Sees("Buttons/Play"));
}
