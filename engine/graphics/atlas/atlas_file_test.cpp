#include "engine/graphics/atlas/atlas_file.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

namespace fs = std::filesystem;

class AtlasFileTest : public testing::Test {
protected:
  fs::path file = fs::temp_directory_path() / ("atlas_file_test" + std::to_string(getpid())) / "kit.atlas";
  AtlasPage page{3, 2, {}};
  AtlasPicture button{.name = "Kit/ButtonYellow",
                      .x = 1,
                      .width = 2,
                      .height = 2,
                      .left = 4,
                      .top = 5,
                      .fullWidth = 9,
                      .fullHeight = 8,
                      .pixelsPerUnit = 2,
                      .pivot = {0.5f, 0},
                      .border = {3, 1, 2, 4}};

  void SetUp() override {
    for (uint8_t i = 0; i < 24; i++) page.pixels.push_back(i * 10);
  }
  void TearDown() override { fs::remove_all(file.parent_path()); }
};

TEST_F(AtlasFileTest, WrittenAtlasReadsBackUnchanged) {
  for (auto packing : {AtlasFile::Packing::Fast, AtlasFile::Packing::Small}) {
    AtlasFile::Write(file, std::vector{button}, std::vector{page, page}, packing);
    AtlasFile atlas(file);
    ASSERT_EQ(atlas.Pictures().size(), 1u);
    const AtlasPicture& p = atlas.Pictures()[0];
    EXPECT_EQ(p.name, button.name);
    EXPECT_EQ(std::tuple(p.page, p.x, p.y, p.width, p.height, p.left, p.top, p.fullWidth, p.fullHeight),
              std::tuple(0, 1, 0, 2, 2, 4, 5, 9, 8));
    EXPECT_EQ(p.pixelsPerUnit, 2);
    EXPECT_EQ(p.pivot, button.pivot);
    EXPECT_EQ(std::tuple(p.border.left, p.border.top, p.border.right, p.border.bottom), std::tuple(3, 1, 2, 4));
    ASSERT_EQ(atlas.PageCount(), 2u);
    EXPECT_EQ(atlas.Page(1).width, 3);
    EXPECT_EQ(atlas.Page(1).pixels, page.pixels);
  }
}

TEST_F(AtlasFileTest, ErrorNamesTheMissingOrTruncatedFile) {
  EXPECT_THAT([&] { AtlasFile atlas(file); },
              testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("kit.atlas")));
  AtlasFile::Write(file, std::vector{button}, std::vector{page});
  for (size_t size : {4, 11, 20, 60}) {
    fs::resize_file(file, size);
    EXPECT_THAT([&] { AtlasFile atlas(file); },
                testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("kit.atlas")));
  }
  AtlasFile::Write(file, std::vector{button}, std::vector{page});
  AtlasFile atlas(file);
  fs::resize_file(file, fs::file_size(file) - 1);
  EXPECT_THAT([&] { atlas.Page(0); }, testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("kit.atlas")));
}
