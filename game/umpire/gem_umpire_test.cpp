#include <gtest/gtest.h>

#include "server/partner.h"

// The words are those that games say.
TEST(GemUmpire, CountsTheBubblesThatShotsLeave) {
  auto shoot = [](int colour) {
    const std::string held = std::to_string(colour) + R"(,"spareBubble":1)";
    std::vector<Backend::MatchLog::Said> match;
    for (bool guest : {false, true}) {
      const std::string fighter = guest ? "25" : "7";
      match.push_back(
          {0, guest, R"({"msg_id":203,"data":{"_characterNameID":)" + fighter + R"(,"_gameDuration":99}})"});
      match.push_back({0, guest, R"({"msg_id":204,"loadedBubble":)" + held + R"(,"revengeSuperLevel":0})"});
    }
    match.push_back({1, false,
                     R"({"msg_id":206,"gameTime":1,"aimTarget":1,"shotBubble":)" + std::to_string(colour) +
                         R"(,"loadedBubble":1,"spareBubble":1})"});
    match.push_back({9, true, R"({"msg_id":207,"loadedBubble":1,"spareBubble":1,"revengeSuperLevel":0})"});
    return Backend::Partner::countBubbles(match).value_or(std::array{0, 0});
  };
  for (int colour = 1; colour <= 6; colour++)  // only red fits where it was aimed, and takes the one behind it along
    EXPECT_EQ(shoot(colour), (std::array{39, colour == 1 ? 37 : 39})) << colour;
}
