// Matches for gems on a real server.
#include "server/test_rings.h"
#include "server/test_server.h"
#include "server/test_umpire.h"

namespace {

TEST_F(ServerTest, MatchesForGemsPayTheWinnerAndGiveBackADraw) {
  Start({.partner = true});
  auto signIn = [&](TestPlayer& player) {  // as in the browser
    std::string page = "/partner/auth/authorize?client_id=10&response_type=token&redirect_uri=";
    EXPECT_EQ(player.Ask("GET", page + "vorlank://thief/ZORP/Auth").status, 400);
    std::string answer =
        player.Ask("POST", page + "vorlank://play/ZORP/Auth", "new=1&password=secret&email=" + player.id).body;
    size_t from = answer.find("#access_token=") + 14;
    player.token = answer.substr(from, answer.find('&', from) - from);
  };
  auto gems = [](TestPlayer& player) { return player.Call("GET", "/partner/Profile/basicinfo").value("gems", -1); };
  struct Case {
    const char *annSays, *bobSays;      // none: ann leaves the room before a word of his
    int ann, bob;                       // what it changes
    std::vector<int> annTold, bobTold;  // the result that each saw, and the bubbles that were left
  } cases[] = {
      {"200", "0", 30, -50, {}, {}},
      {"0", "200", -50, 30, {}, {}},
      {"406", "406", 0, 0, {}, {}},
      {"200", "200", 0, 0, {}, {}},
      {"0", nullptr, -50, 30, {}, {}},
      {"200", nullptr, -50, 30, {}, {}},  // in the middle of it, though she has done nothing yet
      {nullptr, nullptr, -50, 30, {}, {}},
      {"200", "200", 30, -50, {1, 7}, {2, 0}},  // bob never admits it
      {"200", nullptr, 30, -50, {4, 9}, {5, 8}},
      {"200", "406", 0, 0, {1, 20}, {0, 19}},       // ann says so in the middle of it
      {"406", nullptr, -50, 30, {0, 20}, {0, 19}},  // and leaves
  };
  auto ann = NewPlayer("ann"), bob = NewPlayer("bob"), eve = NewPlayer("eve");
  for (TestPlayer* player : {ann.get(), bob.get(), eve.get()}) signIn(*player);
  std::string pool;
  auto stake = [&](TestPlayer& player, int amount) {
    pool = "/partner/Pool/" + player.Call("GET", "/room")["poolid"].dump();
    int entry = player.Call("POST", pool + "/join", {{"initialgems", 0}})["pooluserid"];
    EXPECT_EQ(player.Ask("POST", pool + "/addgems", R"({"amount":5000})").status, 409) << "more than there is";
    EXPECT_EQ(player.Call("POST", pool + "/addgems", {{"amount", amount}})["usablegems"], amount);
    EXPECT_EQ(player.Call("POST", "/pool", {{"pooluserid", entry}})["code"], 0);
    return entry;
  };
  auto beginFight = [&] {
    for (auto words : UntilTheFight) {
      for (TestPlayer* player : {ann.get(), bob.get()}) player->Say(words);
      EXPECT_TRUE(FramesUntil([&] { return !ann->heard.empty() && !bob->heard.empty(); }));
      for (TestPlayer* player : {ann.get(), bob.get()}) player->heard.clear();
    }
  };
  auto play = [&](const Case& c) {
    const int before = gems(*ann), bobBefore = gems(*bob);
    Json room = ann->Call("PUT", "/room", {{"security", 0}, {"bet", 50}, {"zorpid", 1}, {"extra_data", ""}});
    EXPECT_EQ(bob->Join(room)["code"], 0);
    const int entries[] = {stake(*ann, 50), stake(*bob, 80)};  // only as much as both have staked is played for
    EXPECT_GT(std::abs(entries[0] - entries[1]), 5) << "nobody finds the other's by counting, and answers for it first";
    EXPECT_NE(ann->Call("POST", "/pool", {{"pooluserid", entries[1]}})["code"], 0);
    EXPECT_NE(bob->Call("POST", "/pool", {{"pooluserid", entries[0]}})["code"], 0);
    int third = eve->Call("POST", pool + "/join", {{"initialgems", 0}})["pooluserid"];  // saves no loser
    eve->Call("POST", pool + "/addgems", {{"amount", 5}});
    EXPECT_NE(ann->Call("POST", "/pool", {{"pooluserid", third}})["code"], 0) << "one stake each";
    beginFight();
    for (bool bobs : {false, true}) {
      const auto& told = bobs ? c.bobTold : c.annTold;
      if (told.empty()) continue;
      TestPlayer &who = bobs ? *bob : *ann, &other = bobs ? *ann : *bob;
      who.Say(R"({"msg_id":208,"gameTime":60,"result":)" + std::to_string(told[0]) + "," + RingsWith(told[1]) + "}");
      EXPECT_TRUE(FramesUntil([&] { return !other.heard.empty() || !who.heard.empty(); })) << "from her, or an umpire";
      for (TestPlayer* player : {&who, &other}) player->heard.clear();
    }
    if (c.annSays) ann->Call("POST", "/fighting", {{"data", c.annSays}});
    if (c.bobSays) bob->Call("POST", "/fighting", {{"data", c.bobSays}});
    else ann->Call("DELETE", "/room");
    EXPECT_EQ(gems(*ann) - before, c.ann)
        << (c.annSays ? c.annSays : "nothing") << " " << (c.bobSays ? c.bobSays : "nothing");
    EXPECT_EQ(gems(*eve), 1000);
    EXPECT_EQ(gems(*bob) - bobBefore, c.bob)
        << (c.annSays ? c.annSays : "nothing") << " " << (c.bobSays ? c.bobSays : "nothing");
  };
  for (auto& c : cases) play(c);
  // Who knows the rules has seen ann lose, whatever she says of her rings.
  for (const Case& c : {Case{"200", "200", -50, 30, {1, 20}, {1, 12}}, {"200", nullptr, -50, 30, {1, 20}, {0, 12}}}) {
    const auto umpire = std::make_shared<TestUmpire>();
    umpire->left = {0, 12};
    umpire->result = 2;
    TestUmpire::Call(umpire);
    play(c);
  }
  TestUmpire::Call(nullptr);

  int before = gems(*ann);  // matches in one room: a defeat that is told again is no second one
  bob->Join(ann->Call("PUT", "/room", {{"security", 0}, {"bet", 50}, {"zorpid", 1}, {"extra_data", ""}}));
  auto lose = [](TestPlayer& player, int entry) {
    player.Call("POST", "/fighting", {{"data", "0"}, {"pooluserid", entry}});
  };
  const int first = stake(*ann, 50);
  stake(*bob, 50);
  lose(*ann, first);
  stake(*ann, 50);
  const int second = stake(*bob, 50);
  lose(*ann, first);
  lose(*bob, second);
  EXPECT_EQ(gems(*ann) - before, -50 + 30);

  before = gems(*ann);  // whoever wants the next match in the middle of one has lost it
  stake(*ann, 50);
  stake(*bob, 50);
  beginFight();
  ann->Call("GET", "/room");
  EXPECT_EQ(gems(*ann) - before, -50);

  before = gems(*ann);
  stake(*ann, 50);
  stake(*bob, 50);
  for (int i = 0; i < 12; i++) {  // bob pulls the plug, and ann waits for him in vain
    ann->Say(R"({"msg_id":215})");
    FramesUntil([] { return false; }, 0.5);
  }
  ann->Call("DELETE", "/room");
  EXPECT_EQ(gems(*ann) - before, 30);

  for (int match = 0; match < 2; match++) {  // nobody ends them
    bob->Join(ann->Call("PUT", "/room", {{"security", 0}, {"bet", 50}, {"zorpid", 1}, {"extra_data", ""}}));
    EXPECT_GT(ann->Call("GET", "/room")["poolid"], 0);
  }
  Backend::Sqlite file(folder + "/players.db");
  auto rows = file.Ask("SELECT (SELECT count(*) FROM pool), (SELECT count(*) FROM stake)");
  ASSERT_TRUE(rows.Next());
  EXPECT_EQ(rows.Integer(0), 1);
  EXPECT_EQ(rows.Integer(1), 0);
}

}  // namespace
