// For tests. Including it resets the engine before each test of the program, and fails tests that log unexpected
// errors.
#pragma once
#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <string>
#include <vector>

#include "engine/core/frame.h"
#include "engine/core/log.h"
#include "engine/core/test_folder.h"

inline void RunFrames(int count, float seconds = 0.02f) {
  while (count-- > 0) Frame(seconds);
}
inline void RunFor(float seconds) { RunFrames(int(std::lround(seconds / 0.02f))); }

class ErrorWatch : public testing::EmptyTestEventListener {
public:
  void Expect(const std::string& part) {
    std::lock_guard lock(mutex);
    expected.push_back(part);
  }

private:
  void OnTestStart(const testing::TestInfo&) override { ResetAll(); }
  void OnTestEnd(const testing::TestInfo&) override {
    ResetAll();
    std::lock_guard lock(mutex);
    for (auto& part : expected) {
      auto found = std::find_if(logged.begin(), logged.end(), [&](auto& line) { return line.find(part) != line.npos; });
      if (found == logged.end()) ADD_FAILURE() << "no error in the log with: " << part;
      else logged.erase(found);
    }
    for (auto& line : logged) ADD_FAILURE() << "unexpected error in the log: " << line;
    expected.clear();
    logged.clear();
  }

  std::mutex mutex;
  std::vector<std::string> expected, logged;
  LogListener listener{[this](LogLevel level, const std::string& text) {
    std::lock_guard lock(mutex);
    if (level == LogLevel::Error) logged.push_back(text);
  }};
};
inline ErrorWatch& errorWatch = *[] {
  auto watch = new ErrorWatch;
  testing::UnitTest::GetInstance()->listeners().Append(watch);
  return watch;
}();

// The current test must log one error that contains this text.
inline void ExpectError(const std::string& part) { errorWatch.Expect(part); }
