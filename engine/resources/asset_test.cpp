#include "engine/resources/asset.h"

#include "engine/core/testing.h"

struct Shell : Asset {
  std::string meat;
};
static int loads = 0;
static std::unique_ptr<Shell> LoadAsset(const std::string& path, Shell*) {
  loads++;
  if (path == "none") return nullptr;
  if (path == "broken") throw std::runtime_error("it is cracked");
  return std::make_unique<Shell>();
}

TEST(Assets, AssetIsCachedUntilItIsReleased) {
  loads = 0;
  Ref<Shell> shell = Get<Shell>("shells/pearl");
  EXPECT_EQ(shell->path, "shells/pearl");
  EXPECT_EQ(Get<Shell>("shells/pearl"), shell.Get());
  EXPECT_EQ(loads, 1);
  Release(shell.Get());
  EXPECT_FALSE(shell);
  EXPECT_TRUE(Get<Shell>("shells/pearl"));
  EXPECT_EQ(loads, 2);
}

TEST(Assets, MissingOrBrokenAssetIsLoggedOnce) {
  loads = 0;
  ExpectError("Shell \"broken\": it is cracked");
  std::vector<std::string> warnings;
  LogListener listener([&](LogLevel level, auto& text) {
    if (level == LogLevel::Warning) warnings.push_back(text);
  });
  for (int i = 0; i < 3; i++) {
    EXPECT_FALSE(Get<Shell>("none"));
    EXPECT_FALSE(Get<Shell>("broken"));
  }
  EXPECT_EQ(loads, 2);
  EXPECT_EQ(warnings, std::vector<std::string>{"There is no Shell \"none\""});
}
