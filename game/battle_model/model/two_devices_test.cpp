// One match on two devices, each with a computer for its player and a copy of the other side, over a slow line.
#include <gtest/gtest.h>

#include <deque>

#include "game/battle_model/model/bot_profile.h"
#include "game/battle_model/model/grid_file.h"
#include "game/battle_model/model/peer_rings.h"
#include "game/battle_model/model/test_match.h"

namespace Model {
namespace {

using Kind = PeerAction::Kind;

class Device : public Object {
public:
  Device(const MatchSetup& setup, int level) : model(events, view, records) {
    events.OnTargetBubblesPopulated.Add(this, [this](Player who, BubbleTypes loaded, BubbleTypes spare) {
      Tell(who, {Kind::FirstBubbles, {int(loaded), int(spare)}});
    });
    events.OnPlayerShot.Add(this, [this](float, Player who, AimTarget aim, BubbleTypes shot, BubbleTypes loaded,
                                         BubbleTypes spare, bool told) {
      if (told) Tell(who, {Kind::Shot, {int(aim), int(shot), int(loaded), int(spare)}});
    });
    events.OnPlayerSwitch.Add(this, [this](Player who, BubbleTypes loaded, BubbleTypes spare, bool byHand) {
      if (byHand) Tell(who, {Kind::Switch, {int(loaded), int(spare)}});
    });
    events.OnStunBreak.Add(this, [this](Player who, float level, BubbleTypes loaded, BubbleTypes spare) {
      Tell(who, {Kind::StunBreak, {int(loaded), int(spare)}, level});
    });
    events.OnRevengeSuper.Add(this, [this](Player who, BubbleTypes type, RevengeSuperEventState state) {
      if (state == RevengeSuperEventState::Loaded || state == RevengeSuperEventState::Animating)
        Tell(who, {Kind::RevengeSuper, {int(type), int(state)}});
    });
    events.OnEndSeen.Add(this, [this](GameResult result) {
      said.push_back({PeerAction{Kind::Result, {int(result)}, model.GameTime}, OwnRings()});
    });
    SetUpMatch(model, setup);
    model.gamePhase = GamePhase::Gameplay;
    bot.Settings = MVC_Bot_Profile::GetAdventureModeBot(level);
    bot.TakeSide(model, Player::One);
    bot.OnModelStart();
  }

  void Step(Device& other, int delay) {
    for (; !line.empty() && line.front().step <= step; line.pop_front()) {
      const auto& [action, rings] = line.front().word;
      if (rings) (void)theirRings.PutRight(model, *rings, action.has_value());
      if (!action) continue;
      const bool first = action->kind == Kind::FirstBubbles;
      if (first) model.gamePhase = GamePhase::Setup;
      if (!ApplyPeerAction(model, *action) && model.GameResult() == GameResult::NA) ++refused;
      if (first) model.gamePhase = GamePhase::Gameplay;
    }
    bot.Step(Headless_Match::STEP);
    model.Update(Headless_Match::STEP);
    if (++step % 100 == 0) said.push_back({{}, OwnRings()});
    for (const Word& word : std::exchange(said, {})) {
      const bool lost = word.action && word.action->kind == Kind::Shot && lossy.Value() < loss;
      if (!lost) other.line.push_back({other.step + delay, word});
    }
  }

  Model_Events events;
  Model_Presentation view;
  Model_Records records;
  Model_Core model;
  int refused = 0;
  float loss = 0;  // the part of the shots that never arrive
  MatchRandom lossy;

private:
  struct Word {
    std::optional<PeerAction> action;
    std::optional<Peer_Rings::Kinds> rings;
  };
  void Tell(Player who, const PeerAction& action) {
    if (who == Player::One) said.push_back({action, {}});
  }
  Peer_Rings::Kinds OwnRings() const {
    Peer_Rings::Kinds kinds;
    for (size_t ring = 0; ring < 3; ++ring) {
      for (const Model_Bubble& bubble : model.Player1.Rings[ring]) kinds[ring].push_back(int(bubble.BubbleType));
    }
    return kinds;
  }

  struct Message {
    int step;
    Word word;
  };
  std::deque<Message> line;
  Peer_Rings theirRings;
  std::vector<Word> said;
  Model_Bot bot;
  int step = 0;
};

TEST(TwoDevices, EndAMatchAlike) {
  SetLogLevel(LogLevel::Error);  // lost shots are told each time
  std::array<int, 7> results{};
  for (int seed = 0; seed < 150; ++seed) {
    SCOPED_TRACE(seed);
    MatchSetup one{.gameMode = GameMode::PVP_NETWORKED, .gameDuration = 60, .remoteOpponent = true, .seed = seed + 1};
    one.player = {.attack = 4, .speed = 4, .grid = LoadGrid("Ika_6")};
    one.opponent = {.attack = 4, .speed = 4, .grid = LoadGrid("Tako_0")};
    MatchSetup two = one;
    std::swap(two.player, two.opponent);
    two.seed += 1000;
    Device left(one, 12), right(two, 12);
    const int delay = 1 + seed % 20;  // up to 0.4 s
    left.loss = right.loss = seed % 3 ? 0 : 0.05f;
    auto goesOn = [](Device& device) { return device.model.GameResult() == GameResult::NA; };
    for (int step = 0; step < 10'000 && (goesOn(left) || goesOn(right)); ++step) {
      left.Step(right, delay);
      right.Step(left, delay);
    }
    EXPECT_EQ(left.model.GameResult(), Mirrored(right.model.GameResult()));
    EXPECT_EQ(left.model.Player1.ScoreCard.WinBonus, right.model.Player2.ScoreCard.WinBonus);
    EXPECT_EQ(left.model.Player2.ScoreCard.WinBonus, right.model.Player1.ScoreCard.WinBonus);
    EXPECT_EQ(left.refused + right.refused, 0);
    ++results[size_t(left.model.GameResult())];
  }
  SetLogLevel(LogLevel::Info);
  EXPECT_GT(results[size_t(GameResult::Player1_Won)] + results[size_t(GameResult::Player2_Won)], 20);
}

TEST(TwoDevices, BelieveOnlyWhatTheyCantKnow) {
  struct Case {
    const char* what;
    bool oneEmpty, twoEmpty;         // as it is seen here
    std::optional<GameResult> word;  // from player one's side; told with a bubble left
    GameResult result;
  };
  const Case cases[] = {
      {"they say that they won", false, false, GameResult::Player2_Won, GameResult::NA},
      {"they say that time is up", false, false, GameResult::Timeout_Player2_Won, GameResult::NA},
      {"they say that they lost", false, false, GameResult::Player1_Won, GameResult::Player1_Won},
      {"the own rings are empty", true, false, GameResult::Player2_Won, GameResult::Player2_Won},
      {"each saw the other beaten", false, true, GameResult::Player2_Won, GameResult::DoubleKO},
      {"they aren't beaten yet", false, true, GameResult::NA, GameResult::NA},
      {"they are silent", false, true, std::nullopt, GameResult::Player1_Won},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    TestMatch match(GameMode::PVP_NETWORKED);
    match.model.CountdownTime = 99;
    match.model.agreement.emplace(match.model);
    if (c.oneEmpty) TestMatch::Rings(match.one, "", "", "");
    if (c.twoEmpty) TestMatch::Rings(match.two, "", "", "");
    match.Steps(220);  // a bad line
    EXPECT_EQ(match.model.GameResult(), GameResult::NA);
    if (c.word) {
      EXPECT_TRUE(ApplyPeerAction(match.model, {Kind::RingSlot, {0, 8, 1}}));
      EXPECT_TRUE(ApplyPeerAction(match.model, {Kind::Result, {static_cast<int>(Mirrored(*c.word))}, 0.4f}));
    }
    match.Steps(230);
    EXPECT_EQ(match.model.GameResult(), c.result);
  }
}

TEST(TwoDevices, KeepAnEndThatWasSeenWhenTheOtherOneGoes) {
  for (bool beaten : {false, true}) {
    TestMatch match(GameMode::PVP_NETWORKED);
    match.model.agreement.emplace(match.model);
    match.model.agreement->Insist();
    int told = 0;
    Object ear;
    match.model.events.OnEndSeen.Add(&ear, [&](GameResult) { ++told; });
    if (beaten) TestMatch::Rings(match.two, "", "", "");
    match.Steps(100);
    EXPECT_EQ(told, beaten ? 2 : 0) << "again, since the line may have been broken";
    match.model.agreement->Insist();
    EXPECT_EQ(match.model.GameResult(), beaten ? GameResult::Player1_Won : GameResult::NA);
  }
}

TEST(TwoDevices, FillNoRingsByWords) {
  TestMatch match(GameMode::PVP_NETWORKED);
  TestMatch::Rings(match.two, "RR", "", "");
  Peer_Rings rings;
  Peer_Rings::Kinds told{std::vector<int>(17), std::vector<int>(13), std::vector<int>(9)};
  told[1][5] = told[2][8] = int(BubbleTypes::Blue);
  for (int sync = 0; sync < 2; ++sync) {
    EXPECT_EQ(TestMatch::Read(match.two.InnerRing), ".........") << "it may be a shot on its way";
    EXPECT_TRUE(rings.PutRight(match.model, told, false));
  }
  EXPECT_EQ(TestMatch::Read(match.two.InnerRing), "........B") << "bubbles lie elsewhere";
  EXPECT_EQ(match.two.BubbleCount(), 2);

  for (BubbleTypes kind : {BubbleTypes::Red, BubbleTypes::SPD_Full}) {
    for (auto& ring : told) std::ranges::fill(ring, int(kind));
    for (int sync = 0; sync < 9; ++sync) EXPECT_TRUE(rings.PutRight(match.model, told, sync % 2));
    EXPECT_LE(match.two.BubbleCount(), 4);
    EXPECT_EQ(TestMatch::Read(match.two.InnerRing).find('3'), std::string::npos) << "nor does armour grow";
  }
}

}  // namespace
}  // namespace Model
