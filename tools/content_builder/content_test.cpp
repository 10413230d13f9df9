#include <gtest/gtest.h>

#include <fstream>

#include "engine/graphics/atlas/atlas_file.h"
#include "engine/resources/files.h"
#include "tools/content_builder/atlas_packer.h"
#include "tools/content_builder/content_plan.h"

namespace fs = std::filesystem;

class ContentTest : public testing::Test {
protected:
  fs::path folder = fs::temp_directory_path() / ("content_test" + std::to_string(getpid()));
  void SetUp() override { setenv("XDG_CACHE_HOME", (folder / "shared").c_str(), 1); }
  void TearDown() override { fs::remove_all(folder); }
};

TEST_F(ContentTest, OnlyChangedFilesAreRebuiltAndObsoleteOnesDeleted) {
  int made = 0;
  auto letters = [&](ContentPlan& plan) {
    for (const fs::path& file : plan.Sources("letters", ".txt"))
      plan.files.push_back({"out/" + file.filename().string(), [=] { return *ReadFile(file); },
                            [&made, file](const fs::path& to) { made++, WriteFile(to, *ReadFile(file) + "!"); }});
  };
  auto build = [&](const char* to = "build") { return BuildContent(folder / "source", folder / to, {letters}); };
  fs::path source = folder / "source/letters";
  WriteFile(source / "a.txt", "A");
  WriteFile(source / "b.txt", "B");
  EXPECT_EQ(build(), 2);
  EXPECT_EQ(build(), 0);
  EXPECT_EQ(ReadFile(folder / "build/out/a.txt"), "A!");

  WriteFile(source / "a.txt", "new");
  fs::remove(source / "b.txt");
  EXPECT_EQ(build(), 2);
  EXPECT_EQ(made, 3);
  EXPECT_EQ(ReadFile(folder / "build/out/a.txt"), "new!");
  EXPECT_FALSE(fs::exists(folder / "build/out/b.txt"));

  EXPECT_EQ(build("other"), 1);  // a second working copy takes the first one's files from the cache
  EXPECT_EQ(made, 3);
}

TEST_F(ContentTest, AtlasStoresThePositionSizeAndPivotOfEachPicture) {
  // Rectangles with a transparent margin only above them, to test trimming and the pivot.
  PictureGroup group{.name = "test", .pixelsPerUnit = 2, .gameUnit = 10};
  auto add = [&](const char* name, const char* tone) {
    group.pictures.push_back({name, {-10, -30, 20, 40}, [=] { return Rect(-10, 0, 20, 10, 0, tone); }, {3, 0, 3, 0}});
  };
  add("Red", "#f00"), add("Green", "#0f0"), add("AlsoRed", "#f00");
  fs::path file = folder / "test.atlas";
  MakeAtlas(group, file);

  AtlasFile atlas(file);
  AtlasPage page = atlas.Page(0);
  ASSERT_EQ(atlas.Pictures().size(), 3u);
  for (const AtlasPicture& p : atlas.Pictures()) {
    EXPECT_EQ(std::tuple(p.left, p.top, p.width, p.height, p.fullWidth, p.fullHeight),
              std::tuple(0, 60, 40, 20, 40, 80));
    EXPECT_EQ(p.pivot, (Vec2{0.5f, 0.25f}));
    EXPECT_EQ(p.pixelsPerUnit, 20);
    EXPECT_EQ(p.border.left, 6);
    int channel = p.name == "Green";
    for (int corner : {0, p.width - 1})
      EXPECT_EQ(page.pixels[size_t(p.y * page.width + p.x + corner) * 4 + channel], 255);
  }
  const AtlasPicture &red = atlas.Pictures()[0], &green = atlas.Pictures()[1], &alsoRed = atlas.Pictures()[2];
  EXPECT_EQ(std::tuple(red.x, red.y), std::tuple(alsoRed.x, alsoRed.y));
  EXPECT_TRUE(std::abs(red.x - green.x) >= red.width + AtlasFile::gap ||
              std::abs(red.y - green.y) >= red.height + AtlasFile::gap);
}
