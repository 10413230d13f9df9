#include "engine/core/letters.h"

#include <gtest/gtest.h>

TEST(Letters, NobodyPilesAccentsUpALetter) {
  std::string pile = "e";  // sorting them all would take minutes
  for (const char* accent : {"\u0301", "\u0316"})
    for (int i = 0; i < 200'000; i++) pile += accent;
  EXPECT_EQ(AsItLooks(pile + "\u0301a"), "é\u0301\u0301\u0301a");
  EXPECT_EQ(AsItLooks("Vie\u0323\u0302t"), "Việt");
}
