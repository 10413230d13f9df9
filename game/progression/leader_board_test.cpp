#include "engine/core/testing.h"
#include "engine/scene/template.h"
#include "game/progression/leader_board_scroll_view.h"

TEST(LeaderBoard, LeaderboardListsTheBest100PlayersWithPoints) {
  auto board = Instantiate("DynamicUI/LeaderboardPanel")->InChildren<LeaderBoardScrollView>(true);
  std::vector<LeaderBoardItemData> rows(120);
  for (size_t i = 0; i < rows.size(); i++) rows[i].score = i == 2 ? 0 : 500 - int(i);
  board->Init(rows);
  ASSERT_EQ(board->dataList.size(), 100u);
  EXPECT_EQ(board->dataList[2].score, 497);
  EXPECT_EQ(board->dataList[2].leaderboardPlacing, 3);
  board->Init({});
  EXPECT_TRUE(board->dataList.empty());
}
