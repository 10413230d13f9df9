#include "engine/resources/files.h"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>

#include "engine/core/test_folder.h"

namespace fs = std::filesystem;

// A full disk, as far as a program can tell: writing stops after a few bytes.
struct FullDisk {
  FullDisk() {
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    rlimit tight{8, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &tight);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
  rlimit before;
};

TEST(Files, AFailedWriteLeavesTheOldFileWholeAndNothingBeside) {
  fs::path folder = testFolder.path / "files_test", file = folder / "deep/record.json";
  WriteFile(file, "old, and longer than eight bytes");
  {
    FullDisk disk;
    EXPECT_THROW(WriteFile(file, "new, and longer than eight bytes"), std::runtime_error);
  }
  EXPECT_EQ(ReadFile(file), "old, and longer than eight bytes");
  EXPECT_EQ(std::distance(fs::directory_iterator(file.parent_path()), {}), 1);
  WriteFile(file, "new");
  EXPECT_EQ(ReadFile(file), "new");
  EXPECT_EQ(ReadFile(folder / "none"), std::nullopt);
}
