#include "game/ring_battle/rules/sync_state.h"

#include <gtest/gtest.h>

#include "game/ring_battle/rules/ring_test_match.h"

namespace Model {
namespace {

class SyncStateTest : public testing::Test {
  HideWarnings quiet;
};

TEST_F(SyncStateTest, GuestCorrectsSlotsThatDifferFromTheHostsTwiceInARow) {
  const RingSetup setup{.match = {.gameMode = GameMode::PVP_LOCAL, .remoteOpponent = true}};
  RingTestMatch host(setup), guest(setup);
  RingTestMatch::Write(host.one, 0, "R2BYPYPYPYPYPYPYP");
  RingTestMatch::Write(guest.two, 0, "RB.YPYPYPYPYPYPYP");
  RingTestMatch::Write(host.two, 2, "1.YPYPYPY");
  RingTestMatch::Write(guest.one, 2, "2PYPYPYPY");
  SyncState sync;
  auto send = [&] {
    sync.ReceiveStringState(guest.match, SyncState::SendStringState(host.match));
    for (RingTestMatch* device : {&host, &guest}) device->Steps(1);
  };
  send();
  EXPECT_EQ(RingTestMatch::Read(guest.two, 0), "RB.YPYPYPYPYPYPYP");
  send();
  EXPECT_EQ(RingTestMatch::Read(guest.two, 0), "R2BYPYPYPYPYPYPYP");
  EXPECT_EQ(RingTestMatch::Read(guest.one, 2), "2.YPYPYPY");  // the host's board doesn't say how often armour was hit
  EXPECT_NEAR(guest.match.Clock(), host.match.Clock(), 0.03f);
}

TEST_F(SyncStateTest, PositionsAreSentAsIfTheSenderPlayedOnTheLeft) {
  for (bool flipped : {false, true}) {
    RingTestMatch host({.match = {.gameMode = GameMode::PVP_LOCAL, .flipped = flipped}});
    RingTestMatch::Rings(host.one, "", "", "........R");
    RingTestMatch::Rings(host.two, "", "", "....3");
    const std::string text = SyncState::SendStringState(host.match);
    EXPECT_NE(text.find(R"("innerRingBalls":[{"t":-1,"v":{"x":0)"), std::string::npos) << text;
    EXPECT_NE(text.find(R"({"t":6,"v":{"x":6.29)"), std::string::npos) << text;
    EXPECT_NE(text.find(R"({"t":0,"v":{"x":-3.65)"), std::string::npos) << text;
  }
}

TEST_F(SyncStateTest, InvalidBoardsAreIgnored) {
  RingTestMatch guest({.match = {.gameMode = GameMode::PVP_LOCAL, .remoteOpponent = true}});
  SyncState sync;
  std::string text = SyncState::SendStringState(guest.match);
  RingTestMatch::Rings(guest.one, "", "", "R");
  const size_t at = text.find(R"("t":2)");
  for (const std::string& broken :
       {text.substr(0, 300), text.replace(at, 5, R"("t":9)"), std::string("{}"), std::string()}) {
    for (int i = 0; i < 2; ++i) {
      sync.ReceiveStringState(guest.match, broken);
      guest.match.Step();
    }
  }
  EXPECT_EQ(guest.one.BubbleCount(), 1);
}

}  // namespace
}  // namespace Model
