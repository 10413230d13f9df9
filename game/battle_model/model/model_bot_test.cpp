#include <gmock/gmock.h>

#include "game/battle_model/model/bot_profile.h"
#include "game/battle_model/model/grid_file.h"
#include "game/battle_model/model/test_match.h"

namespace Model {
namespace {

using testing::UnorderedElementsAre;
using Decision = BotDecision::Decision;

constexpr MVC_Bot2_Settings PERFECT_SKILLS = {.ReactionSpeed = 10,
                                              .Intelligence_Factor = 10,
                                              .Pop_Ability = 10,
                                              .Bridge_Combo_Ability = 10,
                                              .Rebound_Ability = 10,
                                              .Rebound_Bias = 10,
                                              .Rebound_Counter_Ability = 10};

TEST(Bot, BotCountsTheShotsThatClearARing) {
  TestMatch match;
  for (auto [ring, shots] : {std::pair{"RRBR", 3}, {"R.R", 1}, {"3R", 4}, {"R21B", 5}, {"", 0}}) {
    TestMatch::Write(match.one.InnerRing, ring);
    EXPECT_EQ(LaneCount(match.one.InnerRing), shots) << ring;
  }
}

TEST(Bot, BotFindsShotsReboundsAndBridges) {
  struct Case {
    const char* what;
    // The inner rings of both sides; the other rings are yellow, except for the opponent's middle slots.
    const char *own, *theirs;
    BubbleTypes loaded;
    std::vector<Decision> found;
  };
  const Case cases[] = {
      {"front bubble of the loaded colour", "YYYYYYYYY", "..RBBBBBP", BubbleTypes::Red, {Decision::Top_InnerRing}},
      {"no move", "YYYYYYYYY", "..BBBBBBP", BubbleTypes::Red, {}},
      {"rebound into the bot's own ring",
       "...BBB...",
       "",
       BubbleTypes::Red,
       {Decision::Top_InnerRing, Decision::Bottom_InnerRing}},
      {"no empty slot for a rebound", "B.......B", "", BubbleTypes::Red, {}},
      {"bridge through the empty middle slot", "YYYYYYYYY", "BBBG.BBBB", BubbleTypes::Red, {Decision::Top_InnerRing}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    TestMatch match;
    TestMatch::Rings(match.one, "YYYYYYYYYYYYYYYYY", "YYYYYYYYYYYYY", c.own);
    TestMatch::Rings(match.two, "YYYYYYYYPYYYYYYYY", "YYYYYYGYYYYYY", c.theirs);
    BotDecisions decisions;
    MatchRandom random;
    TestLanes(decisions, PERFECT_SKILLS, c.loaded, match.one, match.two, true, random);
    std::vector<Decision> found;
    for (const BotDecision& d : decisions) found.push_back(d.DecisionType);
    EXPECT_THAT(found, testing::UnorderedElementsAreArray(c.found));
  }
}

TEST(Bot, BotSweepsItsAimToTheTargetAndShootsThere) {
  TestMatch match;
  struct Shots : Object {
    std::vector<AimTarget> aims, shots;
  } seen;
  match.events.OnPlayerAimline.Add(&seen, [&](Player, AimTarget aim) { seen.aims.push_back(aim); });
  match.events.OnPlayerShot.Add(&seen, [&](float, Player, AimTarget aim, BubbleTypes, BubbleTypes, BubbleTypes, bool) {
    seen.shots.push_back(aim);
  });
  TestMatch::Rings(match.two, "RBBBBBBBBBBBBBBBB", "BBBBBBBBBBBBB", "BBBBBBBBB");
  Model_Bot bot;
  bot.TakeSide(match.model, Player::One);
  for (int i = 0; i < 200; ++i) bot.Step(0.02f);  // without settings, the bot does nothing
  bot.Settings = PERFECT_SKILLS;
  while (seen.shots.empty() && match.model.GameTime < 5) {
    bot.Step(0.02f);
    match.Steps(1);
  }
  EXPECT_GT(match.model.GameTime, 2) << "the first decision takes 2 seconds";
  EXPECT_THAT(seen.shots, testing::ElementsAre(AimTarget::Top_OuterRing));
  EXPECT_THAT(seen.aims, testing::ElementsAre(AimTarget::Trash, AimTarget::Top_InnerRing, AimTarget::Top_MiddleRing,
                                              AimTarget::Top_OuterRing, AimTarget::NA, AimTarget::Top_OuterRing));
}

TEST(Bot, BotSwitchesToTheSpareBubbleIfOnlyThatOneFits) {
  for (BubbleTypes spare : {BubbleTypes::Red, BubbleTypes::Blue}) {
    int switches = 0;
    for (int seed = 0; seed < 40; ++seed) {
      TestMatch match;
      match.model.random = MatchRandom(seed);
      TestMatch::Rings(match.two, "BBBBBBBBBBBBBBBBB", "BBBBBBBBBBBBB", "BBBBBBBBB");
      match.one.SpareBubble = spare;
      Model_Bot bot;
      bot.Settings = PERFECT_SKILLS;
      bot.TakeSide(match.model, Player::One);
      for (int step = 0; step < 110 && !match.one.TrySwitch; ++step) bot.Step(0.02f);
      switches += match.one.TrySwitch;
    }
    EXPECT_NEAR(switches, spare == BubbleTypes::Blue ? 20 : 0, spare == BubbleTypes::Blue ? 12 : 0);
  }
}

TEST(Bot, NoOnlineBotRepeatsBeforeAllHaveAppeared) {
  std::vector<MVC_Bot_Profile> all;
  for (int i = 0; i < 6; ++i)
    all.push_back({.name = std::string(1, static_cast<char>('a' + i)), .MinimumWinsForPlay = i == 5 ? 10 : 0});
  MatchRandom random(3);
  auto names = [&](int wins, const std::vector<std::string>& queue) {
    std::vector<std::string> next;
    for (auto& p : GetBotQueue(all, wins, queue, random)) next.push_back(p.name);
    return next;
  };
  EXPECT_THAT(names(0, {"b", "gone", "f", "a"}), testing::ElementsAre("b", "a"));
  EXPECT_THAT(names(0, {}), UnorderedElementsAre("a", "b", "c", "d", "e"));
  EXPECT_THAT(names(10, {"gone"}), UnorderedElementsAre("a", "b", "c", "d", "e", "f"));
  for (int i = 0; i < 10; ++i) EXPECT_EQ(names(0, {"d"}).front(), "d");
}

}  // namespace
}  // namespace Model
