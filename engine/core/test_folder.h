// For tests: including it gives the test program a folder of its own, gone when it ends. The player's profile lies
// there, too: tests that run side by side, and whoever runs them, don't get in each other's way.
#pragma once
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <string>

struct TestFolder {
  const std::filesystem::path path =
      std::filesystem::temp_directory_path() / ("vorlank-test-" + std::to_string(getpid()));
  TestFolder() {
    std::filesystem::create_directories(path);
    setenv("XDG_DATA_HOME", path.c_str(), 1);
  }
  ~TestFolder() {
    std::error_code leftOver;
    std::filesystem::remove_all(path, leftOver);
  }
};
inline const TestFolder testFolder;
