#include "engine/app/single_instance.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <future>
#include <memory>
#include <thread>

// A name of this process only: the tests run in parallel, and must not find each other's running game.
static const std::string profile = "single_instance_test" + std::to_string(getpid());

TEST(SingleInstance, SecondStartSendsItsLinkToTheRunningGame) {
  SingleInstance first(profile), second(profile);
  ASSERT_TRUE(first.IsFirst());
  ASSERT_FALSE(second.IsFirst());
  EXPECT_EQ(first.NextLink(), std::nullopt);
  for (std::string link : {"vorlank://league", ""}) {
    auto sent = std::async([&] { return second.SendLink(link); });
    std::optional<std::string> left;
    while (!left) left = first.NextLink();
    EXPECT_EQ(left, link);
    EXPECT_TRUE(sent.get());
  }
  EXPECT_EQ(first.NextLink(), std::nullopt);
  EXPECT_TRUE(SingleInstance("another profile").IsFirst());
}

TEST(SingleInstance, SecondGameTakesOverIfTheFirstExitsBeforeReadingTheSentLink) {
  auto first = std::make_unique<SingleInstance>(profile);
  SingleInstance second(profile);
  auto sent = std::async([&] { return second.SendLink("vorlank://league"); });
  std::this_thread::sleep_for(std::chrono::milliseconds(50));
  first.reset();
  EXPECT_FALSE(sent.get());
  EXPECT_TRUE(second.IsFirst());
}
