#include "engine/app/door.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <future>
#include <memory>
#include <thread>

// Other tests run at the same time.
static const std::string ownDoor = "door_test" + std::to_string(getpid());

TEST(Door, ALaterStartLeavesItsLinkWithTheFirst) {
  Door first(ownDoor), second(ownDoor);
  ASSERT_TRUE(first.Ours());
  ASSERT_FALSE(second.Ours());
  EXPECT_EQ(first.Answer(), std::nullopt);
  for (std::string link : {"vorlank://league", ""}) {
    auto heard = std::async([&] { return second.Knock(link); });
    std::optional<std::string> left;
    while (!left) left = first.Answer();
    EXPECT_EQ(left, link);
    EXPECT_TRUE(heard.get());
  }
  EXPECT_EQ(first.Answer(), std::nullopt);
  EXPECT_TRUE(Door("another profile").Ours());
}

TEST(Door, OfAGameThatIsEndingGoesToTheNext) {
  auto first = std::make_unique<Door>(ownDoor);
  Door second(ownDoor);
  auto heard = std::async([&] { return second.Knock("vorlank://league"); });
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  first.reset();
  EXPECT_FALSE(heard.get());
  EXPECT_TRUE(second.Ours());
}
