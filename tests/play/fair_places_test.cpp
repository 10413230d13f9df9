#include <gtest/gtest.h>

#include <set>

#include "game/player_data/choices.h"
#include "game/player_data/purse.h"
#include "game/progression/stage_selection_controller.h"
#include "tests/play/game.h"

constexpr auto selectedPlace = [] { return FindFirst<StageSelectionController>()->selectedStageId(); };
constexpr auto hasStopped = [] { return !FindFirst<StageSelectionController>()->isPlayingAnim; };
constexpr auto arena = [] { return int(SelectedBackgroundImage()); };

TEST(PlayFairPlaces, StageBoughtInTheGalleryCanBecomeTheArena) {
  Game game;
  game.Do([] { Pearls() = 9000; });
  game.Open("Main_Gallery");
  game.Press("Places");
  game.WaitForScene("FairPlaces");
  const int first = game.Ask(selectedPlace);
  std::set<int> seen;
  for (int turn = 0; turn < 12; turn++) {
    seen.insert(game.Ask(selectedPlace));
    if (turn % 2) game.Press("Next");
    else game.Drag("Stages", {-300, 0});
    game.WaitFor(hasStopped);
  }
  EXPECT_EQ(seen.size(), 12u);
  EXPECT_EQ(game.Ask(selectedPlace), first);

  game.Press("Previous");
  game.WaitFor(hasStopped);
  EXPECT_FALSE(game.Sees("Edges/Arena"));  // the button is missing until the player owns the place
  game.Press("Stage_11-Palace/Lock/Buy");
  game.Press("Confirm");
  game.Press("Edges/Arena");
  EXPECT_EQ(game.Ask(arena), game.Ask(selectedPlace));
  game.Press("Back");
  game.WaitForScene("Main_Gallery");
}
