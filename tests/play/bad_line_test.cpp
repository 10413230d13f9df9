// Whole online matches over bad connections: whatever happens to one player, both see the same end.
// MATCHES=70 plays as many, with everything that can happen; SEED=2 other ones. ./test.sh plays two.
#include <gtest/gtest.h>

#include <cstdlib>
#include <random>

#include "engine/app/notices.h"
#include "engine/core/calendar.h"
#include "game/economy/public_wager_data.h"
#include "game/online/nf_user.h"
#include "game/player_data/purse.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"
#include "tests/play/bad_line.h"
#include "tests/play/lobby.h"

namespace {

constexpr int Purse = 1000;  // pearls

enum class Trouble { LongSilence, Leaves, None, ShortSilence, ShortSleep, LongSleep, Killed };
constexpr const char* TroubleNames[] = {"8 s of silence", "leaves",          "none",     "2 to 4 s of silence",
                                        "sleeps for 3 s", "sleeps for 10 s", "is killed"};

struct Outcome {
  int wins, losses, draws, pearls;
};
constexpr auto OutcomeHere = [] {
  auto& stats = UserDataDictionary::Stats();
  return Outcome{stats.NetworkWins(), stats.NetworkLoses(), stats.NetworkDraws(), Pearls()};
};
constexpr auto IsSettled = [] {
  return Flow::Instance() && Flow::MatchState() == Flow::MatchState_NA && !Flow::IsUndecided() &&
         (Flow::Instance()->State() == Flow::State_Lobby || ResultHere() != Model::GameResult::NA);
};

struct Seat {  // a player at a device
  std::unique_ptr<Game> game;
  std::unique_ptr<BadLine> line;
  std::string server;

  Seat(Game& home, const std::string& name) : server(ServerOf(home)) {
    game = std::make_unique<Game>(std::vector<std::string>{"--scene", "QuickPlay", "--server", server});
    JoinAs(*game, name);
    const int port = game->Ask([] { return NFUser::current().clientUser().server->TCPPort; });
    line = std::make_unique<BadLine>(port, 0.3f);
  }
  void EnterLobby() {
    game->Do([](int port) { NFUser::current().clientUser().server->TCPPort = port; }, line->Port());
    game->Do([] { NFUser::current().StopTCP(); });
    game->Open("NetworkLobbyNew");
    game->WaitFor([] { return NFUser::current().isTCPConnected(); });
    game->Do(
        [](int pearls) {
          Pearls() = pearls;
          Flow::next->spoiledMatches = 0;  // else a bot comes soon
        },
        Purse);
  }
  void Kill() {
    const std::string profile = game->profile.string();
    game->Crash();
    game =
        std::make_unique<Game>(std::vector<std::string>{"--scene", "Init", "--profile", profile, "--server", server});
    game->WaitForScene("Menu_Title_Screen");
    game->Open("NetworkLobbyNew");
  }
};

void Happen(Trouble trouble, Seat& to, Seat& other, std::minstd_rand& chance) {
  auto sleep = [&](float seconds) {
    to.game->Do([] { appNotices->paused.Raise(); });
    to.game->sleeps = true;
    other.game->Wait(seconds);
    to.game->Do(
        [](float seconds) {
          SetDeviceTime(DeviceTime() +
                        std::chrono::duration_cast<Moment::duration>(std::chrono::duration<float>(seconds)));
        },
        seconds);
    to.game->sleeps = false;
    to.game->Do([] { appNotices->resumed.Raise(); });
  };
  auto silence = [&](float seconds) {
    to.line->cut = true;
    other.game->Wait(seconds);
    to.line->cut = false;
  };
  switch (trouble) {
    case Trouble::None: return;
    case Trouble::ShortSilence: return silence(2.0f + float(chance() % 20) / 10);
    case Trouble::LongSilence: return silence(8);
    case Trouble::ShortSleep: return sleep(3);
    case Trouble::LongSleep: return sleep(10);
    case Trouble::Killed: return to.Kill();
    case Trouble::Leaves: return to.game->Open("NetworkLobbyNew");
  }
}

std::string Show(const Outcome& one) {
  return std::to_string(one.wins) + " won, " + std::to_string(one.losses) + " lost, " + std::to_string(one.draws) +
         " drawn, " + std::to_string(one.pearls) + " pearls";
}

}  // namespace

TEST(PlayOnline, BothPlayersSeeTheSameEndOverABadConnection) {
  const char* wished = std::getenv("MATCHES");
  const int matches = wished ? std::atoi(wished) : 2;
  const char* seed = std::getenv("SEED");
  std::minstd_rand chance(seed ? unsigned(std::atoi(seed)) : 1);
  Game home({"--scene", "QuickPlay"});  // runs the server
  Seat one(home, "Coral"), two(home, "Reef");
  for (int match = 0; match < matches; match++) {
    for (Seat* seat : {&one, &two}) seat->EnterLobby();
    Outcome before[] = {one.game->Ask(OutcomeHere), two.game->Ask(OutcomeHere)};
    for (Seat* seat : {&one, &two}) {
      seat->game->patience = 60;
      FindMatch(*seat->game);
    }
    for (Seat* seat : {&one, &two}) {
      WaitForPhase(*seat->game, Flow::State_CharacterSelect);
      seat->game->Do([] { PublicWagerData::selectedWagerLevel = 2; });
      seat->game->Press("Fight");
    }
    for (Seat* seat : {&one, &two}) seat->game->WaitFor(IsFighting);
    // Whoever abandoned several matches has to wait, and then both play bots.
    const bool haveMet = !one.game->Ask([] { return Flow::IsBotMatch(); });
    for (Seat* seat : {&one, &two}) LetComputerPlay(*seat->game, 1 + int(chance() % 14));

    const Trouble trouble{int(match % std::ssize(TroubleNames))};
    const bool first = chance() % 2;
    const float after = 2 + float(chance() % 45);
    SCOPED_TRACE("match " + std::to_string(match) + ": " + (first ? "Coral" : "Reef") + ", after " +
                 std::to_string(int(after)) + " s: " + TroubleNames[int(trouble)]);
    one.game->Wait(after);
    const int lead = (first ? two : one).game->Ask([] {
      return CurrentMatch() ? CurrentMatch()->Player1.BubbleCount() - CurrentMatch()->Player2.BubbleCount() : 0;
    });
    Happen(trouble, first ? one : two, first ? two : one, chance);
    Outcome change[2];
    for (int i = 0; i < 2; i++) {
      Game& game = *(i ? two : one).game;
      game.patience = 300;
      game.WaitFor(IsSettled);
      const Outcome now = game.Ask(OutcomeHere);
      change[i] = {now.wins - before[i].wins, now.losses - before[i].losses, now.draws - before[i].draws,
                   now.pearls - Purse};
    }
    if (!haveMet) continue;
    const auto& [a, b] = change;
    const std::string both = Show(a) + " / " + Show(b);
    std::printf("%s: %s\n", TroubleNames[int(trouble)], both.c_str());
    std::fflush(stdout);
    for (auto& [own, others] : {std::pair(a, b), std::pair(b, a)}) {
      EXPECT_LE(own.wins + own.losses + own.draws, 1) << both;
      EXPECT_LE(own.wins, others.losses) << both;
      EXPECT_EQ(own.draws, others.draws) << both;
      EXPECT_EQ(own.pearls > 0, own.wins > 0) << both;
      if (own.losses == 0) EXPECT_GE(own.pearls, 0) << both;  // a cosmetic item may have returned a lost stake
    }
    constexpr int certain = 4;  // some shots were in flight
    if (trouble == Trouble::Leaves && after > 16 && std::abs(lead) > certain)
      EXPECT_EQ((first ? b : a).wins, lead > 0) << both << "; lead " << lead;
    if (trouble == Trouble::None) EXPECT_EQ(a.wins + a.losses + a.draws, 1) << both;
  }
}
