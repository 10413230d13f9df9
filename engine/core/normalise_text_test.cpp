#include "engine/core/normalise_text.h"

#include <gtest/gtest.h>

TEST(NormaliseText, NormaliseNameLimitsTheAccentsOnALetter) {
  const struct {
    std::string letter, accents, left;  // U+0F73, the accent of the second case, decomposes into two
  } cases[] = {{"e", "\u0301\u0316", "e\u0316\u0316\u0301\u0301"}, {"a", "\u0f73", "a\u0f71\u0f71\u0f72\u0f72"}};
  for (auto& [letter, accents, left] : cases) {
    std::string pile = letter;
    for (int i = 0; i < 100; i++) pile += accents;
    EXPECT_EQ(NormaliseName(pile + "a"), NormaliseName(left) + "a");
    // With so many accents, NormaliseName would take minutes if it sorted all of them.
    for (int i = 0; i < 200'000; i++) pile += accents;
    EXPECT_EQ(NormaliseName(pile), NormaliseName(left));
  }
  EXPECT_EQ(NormaliseName("Vie\u0323\u0302t"), "Việt");
}
