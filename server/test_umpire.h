// An umpire that reports the result and the bubbles that a test sets.
#pragma once
#include <atomic>

#include "server/watched_match.h"

struct TestUmpire : Backend::MatchUmpire {
  std::atomic<int> result = 0;  // a `GameResult`, as the host sees it

  std::array<int, 2> bubbles{};  // the host's and the guest's

  bool HandleMessage(bool, const MatchMessage&, float) override { return true; }
  std::string RingsSeen(bool, float) override { return "ab"; }
  std::array<int, 2> CountBubbles() override { return bubbles; }
  std::optional<int> Result() override { return result; }
  std::string AnswerEnd(bool) override { return "I have lost"; }

  static inline std::shared_ptr<TestUmpire> inUse;  // none: matches have no umpire
  static void Use(const std::shared_ptr<TestUmpire>& umpire) {
    inUse = umpire;
    Backend::WatchedMatch::createUmpire.Set([](auto&) -> std::shared_ptr<Backend::MatchUmpire> { return inUse; });
  }
};
