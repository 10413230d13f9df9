// The lessons, played by somebody who does as they are told, and by somebody who does nothing.
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "game/player_data/analytics.h"
#include "game/tutorial/demo_manager.h"
#include "game/tutorial/tutorial_data_manager.h"
#include "tests/play/lesson.h"

TEST(PlayLesson, WhoeverDoesWhatItSaysGetsThrough) {
  for (const char* side : {"LeftSide", "RightSide"}) {
    Game game;
    game.Open("Credits");
    game.Do([] { TutorialDataManager::LoadBasicTutorial("QuickPlay", false, true, false); });
    game.Press(side);
    FollowTheLesson(game);
    EXPECT_LT(game.Ask([] { return now.SinceScene(); }), 120);
    game.WaitForScene("QuickPlay");
  }
}
