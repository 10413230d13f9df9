#include "engine/app/door.h"

#include <gtest/gtest.h>

TEST(Door, ALaterStartLeavesItsLinkWithTheFirst) {
  Door first("door_test"), second("door_test");
  ASSERT_TRUE(first.Ours());
  ASSERT_FALSE(second.Ours());
  EXPECT_EQ(first.Answer(), std::nullopt);
  EXPECT_TRUE(second.Knock("vorlank://league"));
  EXPECT_TRUE(second.Knock(""));
  EXPECT_EQ(first.Answer(), "vorlank://league");
  EXPECT_EQ(first.Answer(), "");
  EXPECT_EQ(first.Answer(), std::nullopt);
  EXPECT_TRUE(Door("another profile").Ours());
}
