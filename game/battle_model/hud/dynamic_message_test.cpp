#include "engine/core/testing.h"
#include "game/battle_model/hud/dynamic_message_ui_controller.h"

TEST(Messages, LargerCombosGetStrongerPraise) {
  struct {
    int hits;
    const char* word;
    int voice;
  } cases[] = {{2, "", -1},
               {3, "Good!", 0},
               {13, "1/3 Destroyed!", 10},
               {16, "Unbelievable!", 13},
               {19, "Devastating!", 14},
               {20, "FATAL!", 15},
               {38, "Monster!", 16},
               {39, "DESTROYED!", 17}};
  for (auto& c : cases) {
    const auto reaction = DynamicMessageUIController::DetermineReactionName(c.hits);
    EXPECT_EQ(reaction.word, c.word) << c.hits;
    EXPECT_EQ(reaction.index, c.voice) << c.hits;
  }
}
