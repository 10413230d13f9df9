// A real server on this computer, with a folder of its own, and players for it.
#pragma once
#include <gmock/gmock.h>
#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <memory>
#include <span>

#include "server/database.h"
#include "server/server.h"
#include "server/sqlite.h"
#include "server/test_player.h"
#include "server/test_rings.h"

class ServerTest : public testing::Test {
public:
  ServerTest() { Start(); }
  ~ServerTest() override {
    server.reset();
    std::filesystem::remove_all(folder);
  }
  void Start(ServerSettings settings = {}) {
    server.reset();
    settings.folder = folder;
    settings.address = "127.0.0.1";
    settings.webPort = settings.gamePort = 0;
    server = std::make_unique<Server>(settings);
  }
  void StartAndCopy() {
    for (int i = 0; i < 2; i++) Start({.copies = true});  // the first server writes a copy when it shuts down
  }
  std::unique_ptr<TestPlayer> NewPlayer() {
    return std::make_unique<TestPlayer>(server->WebPort(), server->GamePort());
  }
  std::unique_ptr<TestPlayer> NewPlayer(const std::string& name, const std::string& address = "10.0.0.1") {
    auto player = NewPlayer();  // signed in, with a game link
    player->address = address;
    player->SignInAs(name, "a device of its own");
    EXPECT_EQ(player->Link(), "code 7");
    return player;
  }

  std::string LastLeagueReport() const {
    std::string line, last;
    for (std::ifstream file(folder + "/league.jsonl"); std::getline(file, line);) last = line;
    return last;
  }

  std::string folder = [] {
    char name[] = "/tmp/vorlank-server-XXXXXX";
    return std::string(mkdtemp(name));
  }();
  std::unique_ptr<Server> server;
};

// The guest sends its message first.
inline void ExchangeMessages(TestPlayer& host, TestPlayer& guest, const std::string& words) {
  for (auto [speaker, listener] : {std::pair(&guest, &host), std::pair(&host, &guest)}) {
    listener->received.clear();
    speaker->SendText(words);
    EXPECT_TRUE(FramesUntil([&, to = listener] { return !to->received.empty(); }));
  }
}

inline void BeginFight(TestPlayer& host, TestPlayer& guest, size_t steps = std::size(MessagesToFight)) {
  for (const char* words : std::span(MessagesToFight).first(steps)) ExchangeMessages(host, guest, words);
  host.received.clear(), guest.received.clear();
}

inline void Greet(TestPlayer& host, TestPlayer& guest) { BeginFight(host, guest, 1); }

inline void SetUpBattle(TestPlayer& host, TestPlayer& guest) { BeginFight(host, guest, 3); }

inline void RestoreOldTables(Backend::Sqlite& file) {  // tables of older servers, which didn't count matches
  for (const char* sql :
       {"DROP TABLE played", "DROP TABLE earned", "DROP TABLE barred", "DROP TABLE claim", "DROP INDEX resultsOf",
        "DROP TABLE pool", "DROP INDEX stakesOf",
        "CREATE TABLE pool(number INTEGER PRIMARY KEY, room TEXT, open INTEGER)",
        "CREATE UNIQUE INDEX openPools ON pool(room) WHERE open", "ALTER TABLE league DROP COLUMN opponent",
        "ALTER TABLE league DROP COLUMN last", "ALTER TABLE account DROP COLUMN size",
        "ALTER TABLE session DROP COLUMN network", "PRAGMA user_version=7"})
    file.Execute(sql);
}
