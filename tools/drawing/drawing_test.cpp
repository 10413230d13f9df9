#include "tools/drawing/drawing.h"

#include <gtest/gtest.h>

TEST(SvgText, PutsASpaceBetweenNumbersOnlyWhereNeeded) {
  EXPECT_EQ(SvgText("M", 1.004, -0.001, "a", 5, 5, "0 1 0", 2.5, Vec2{3, -4}, "Z"), "M1 0a5 5 0 1 0 2.5 3-4Z");
}

TEST(Drawing, RenderingReturnsPremultipliedRgba) {
  // A half transparent blue square, moved and clipped to its upper left quarter.
  Paint blue = Linear(0, 0, 0, 1, {{0, "#00f"}, {1, "#00f"}});
  Drawing square = Rect(0, 0, 10, 10, 0, blue).At(10, 10).Faded(0.5).ClippedTo("M0 0H15V15H0Z");
  Image image = Render(square, {10, 10, 10, 10}, 2);
  ASSERT_EQ(image.width, 20);
  auto pixel = [&](int x, int y) {
    const uint8_t* p = &image.pixels[size_t(y * 20 + x) * 4];
    return std::array{p[0], p[1], p[2], p[3]};
  };
  EXPECT_EQ(pixel(5, 5)[0], 0);
  EXPECT_NEAR(pixel(5, 5)[2], 128, 1);
  EXPECT_NEAR(pixel(5, 5)[3], 128, 1);
  EXPECT_EQ(pixel(15, 5)[3], 0);
}
