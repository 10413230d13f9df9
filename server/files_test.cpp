// A real server's files: older ones, damaged ones, copies.
#include <sys/resource.h>

#include <csignal>
#include <fstream>

#include "engine/core/testing.h"
#include "server/damaged_file.h"
#include "server/database.h"
#include "server/test_server.h"

namespace {

TEST_F(ServerTest, WhatOlderServersLeftOpenIsClosed) {
  const std::string files[] = {folder + "/players.db", folder + "/league.jsonl.old"};
  std::ofstream(files[1]) << "results\n";
  for (auto& file : files) std::filesystem::permissions(file, std::filesystem::perms(0644));
  Start();
  for (auto& file : files) EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600)) << file;
}

TEST_F(ServerTest, AFileIsBroughtUpToDateWhollyOrNotAtAll) {
  server.reset();
  Backend::Sqlite file(folder + "/players.db");
  MakeOld(file);
  file.Do("CREATE TABLE earned(player)");
  EXPECT_THROW(Start(), std::runtime_error) << "there is a table that comes after `played`";
  EXPECT_THROW(file.Ask("SELECT 1 FROM played"), std::runtime_error);
  file.Do("DROP TABLE earned");
  Start();
}

TEST_F(ServerTest, ADamagedFileIsNamedAndNothingIsMadeInItsPlace) {
  NewPlayer("ann");
  server.reset();
  struct {
    const char *file, *content;  // none: it is gone
  } cases[] = {{"key", nullptr},          {"key", ""},
               {"key", "half"},           {"players.db", nullptr},
               {"players.db", ""},        {"players.db", "half of it, and that is none"},
               {"config.json", nullptr},  {"config.json", ""},
               {"config.json", "{ half"}, {"key", "of the same length, but another!"}};
  for (auto& [name, content] : cases) {
    const std::string file = folder + "/" + name, good = file + ".good";
    std::filesystem::rename(file, good);
    if (content) std::ofstream(file) << content;
    if (content && content == std::string_view("{ half")) ExpectError("stays unread");
    try {
      Start();
      ADD_FAILURE() << name << " was taken: " << (content ? content : "gone");
    } catch (const DamagedFile& damaged) {
      EXPECT_EQ(damaged.file, file);
    }
    EXPECT_EQ(std::filesystem::exists(file), content != nullptr);
    std::filesystem::rename(good, file);
  }
  const std::string rotten = folder + "/players.db";
  std::filesystem::copy(rotten, rotten + ".good");
  std::fstream(rotten, std::ios::in | std::ios::out).seekp(2 * 4096) << std::string(4096, 'x');
  EXPECT_THROW(Start(), DamagedFile);
  std::filesystem::rename(rotten + ".good", rotten);
  Start();
  EXPECT_NE(NewPlayer("ann")->jwt, "");
}

TEST_F(ServerTest, AFirstStartThatWasCutOffGoesOn) {
  server.reset();
  Backend::Sqlite(folder + "/players.db").Do("DELETE FROM belongsTo");
  std::filesystem::remove(folder + "/config.json");
  Start();
  EXPECT_NE(NewPlayer("ann")->jwt, "");
}

TEST_F(ServerTest, WhoeverWritesTheConfigurationFirstStartsAfreshAllTheSame) {
  server.reset();
  std::filesystem::remove_all(folder);
  std::filesystem::create_directories(folder);
  std::ofstream(folder + "/config.json") << R"({"news": "We open today."})";
  Start();
  EXPECT_EQ(NewPlayer("ann")->Call("GET", "/config")["news"], "We open today.");
}

TEST_F(ServerTest, ADamagedDatabaseGoesBackToItsCopy) {
  Start({.copies = true});
  const std::string file = folder + "/players.db";
  NewPlayer("ann");
  Start({.copies = true});
  EXPECT_EQ(server->CopyTaken(), "");
  const std::string id = NewPlayer("ann")->id;
  EXPECT_TRUE(FramesUntil([&] {
    return std::filesystem::exists(file + ".copy") &&
           Backend::Sqlite(file + ".copy").Ask("SELECT 1 FROM account WHERE id = ?", id).Next();
  }));
  for (const char* content : {"half of it, and that is none", ""}) {
    server.reset();
    std::ofstream(file) << content;
    Start({.copies = true});
    EXPECT_EQ(server->CopyTaken(), file);
    EXPECT_EQ(NewPlayer("ann")->id, id);
  }
  EXPECT_TRUE(std::filesystem::exists(file + ".damaged"));
}

// Writes into a file beyond this size fail, as on a full disk.
class LittleRoom {
public:
  explicit LittleRoom(rlim_t bytes) {
    std::signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    const rlimit little{bytes, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &little);
  }
  ~LittleRoom() { setrlimit(RLIMIT_FSIZE, &before); }

private:
  rlimit before{};
};

TEST_F(ServerTest, AFirstStartOnAFullDiskGoesOnWhenThereIsRoom) {
  for (rlim_t room = 4 << 10; room < 200 << 10; room += 28 << 10) {
    server.reset();
    std::filesystem::remove_all(folder);
    try {
      LittleRoom full(room);
      Start();
    } catch (const std::runtime_error&) {}
    EXPECT_NO_THROW(Start()) << room;
  }
}

TEST_F(ServerTest, AHalfWrittenCopyTakesNoRoom) {
  const std::string file = folder + "/players.db", half = file + ".copy.new";
  std::ofstream(half) << "the server was killed here";
  Start();
  EXPECT_FALSE(std::filesystem::exists(half));
  server.reset();
  Backend::Database database(file, false);
  {
    LittleRoom full(50'000);
    EXPECT_THROW(database.WriteCopy(), std::runtime_error);
  }
  EXPECT_FALSE(std::filesystem::exists(half));
  database.WriteCopy();
  EXPECT_TRUE(std::filesystem::exists(file + ".copy"));
}

TEST_F(ServerTest, WithoutAnOperatorItMendsItsKeyAndItsConfiguration) {
  Start({.copies = true});
  const std::string id = NewPlayer("ann")->id;
  for (const char* name : {"key", "config.json"}) {
    for (const char* content : {"", "of the same length, but another!"}) {
      server.reset();
      std::ofstream(folder + "/" + name) << content;
      Start({.copies = true});
      EXPECT_EQ(NewPlayer("ann")->id, id) << name;
    }
    server.reset();
    std::filesystem::remove(folder + "/" + name);
  }
  Start({.copies = true});
  EXPECT_EQ(NewPlayer("ann")->id, id);
}

TEST_F(ServerTest, ALargeDatabaseDamagedInTheMiddleGoesBackToItsCopyAtOnce) {
  const std::string file = folder + "/players.db";
  Start({.copies = true});
  {
    Backend::Sqlite large(file);
    large.Do("BEGIN");
    for (int i = 0; i < 6000; i++)
      large.Do("INSERT INTO record(path, value) VALUES(?, ?)", "x/" + std::to_string(i), std::string(3000, 'x'));
    large.Do("COMMIT");
  }
  server.reset();
  const auto size = std::filesystem::file_size(file);
  EXPECT_GT(size, 16u << 20);
  std::fstream(file, std::ios::in | std::ios::out).seekp(std::streamoff(size / 2)) << std::string(300'000, '\xa5');
  Start({.copies = true});
  EXPECT_EQ(server->CopyTaken(), file);
  Start({.copies = true});
  EXPECT_EQ(server->CopyTaken(), "");
}

}  // namespace
