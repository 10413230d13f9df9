// The server is killed while it writes, again and again. Nothing that it acknowledged may be lost, and nothing half
// kept.
#include <gtest/gtest.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>

#include "server/test_player.h"

namespace {

constexpr int Kills = 100;

class Program {  // the server as a process of its own
public:
  int webPort = 0, gamePort = 0;

  explicit Program(const std::string& settings) {
    std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "vorlank_server";
    int ends[2];
    EXPECT_EQ(pipe(ends), 0);
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], 1);
    posix_spawn_file_actions_addclose(&actions, ends[0]);
    char* words[] = {program.data(), const_cast<char*>(settings.c_str()), nullptr};
    EXPECT_EQ(posix_spawn(&process, program.c_str(), &actions, nullptr, words, environ), 0);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    FILE* said = fdopen(ends[0], "r");
    EXPECT_EQ(fscanf(said, "Vorlank server: web port %d, game port %d", &webPort, &gamePort), 2);
    fclose(said);
  }
  ~Program() {
    kill(process, SIGKILL);
    waitpid(process, nullptr, 0);
  }

private:
  pid_t process;
};

TEST(KilledServer, KeepsEveryAcknowledgedUpdateAndNoneHalf) {
  char name[] = "/tmp/vorlank-kill-XXXXXX";
  std::string folder = mkdtemp(name), settings = folder + "/settings.json";
  std::ofstream(settings) << Json{{"folder", folder}, {"address", "127.0.0.1"}, {"webPort", 0}, {"gamePort", 0}};
  TestPlayer player(0, 0);
  int sent = 0;
  std::vector<std::string> acknowledged;
  for (int kills = 0; kills <= Kills; kills++) {
    Program server(settings);
    player.webPort = server.webPort;
    if (kills == 0) player.SignInAs("Ann", "a device of its own");
    std::string record = "/record/users/" + player.id;
    Json kept = player.Call("GET", record)["value"];
    for (const std::string& number : acknowledged)
      ASSERT_TRUE(kept["left"].contains(number)) << "lost after kill " << kills;
    ASSERT_EQ(kept["left"], kept["right"]) << "half kept after kill " << kills;

    // Many at once, so that the kill falls among them; one is waited for, so that each round has some to lose.
    acknowledged.clear();
    for (int i = 0; i < 30; i++) {
      std::string number = std::to_string(++sent);
      Json update = {{"left/" + number, true}, {"right/" + number, true}};
      player.web.Send({"POST",
                       "http://127.0.0.1:" + std::to_string(server.webPort) + record,
                       {{"Authorization", "Bearer " + player.token}},
                       update.dump()},
                      [&, number](const HttpAnswer& answer) {
                        if (answer.status == 200) acknowledged.push_back(number);
                      });
    }
    ASSERT_TRUE(WaitUntil([&] { return !acknowledged.empty(); }));
    std::this_thread::sleep_for(std::chrono::microseconds(kills * 97 % 5000));
  }
  std::filesystem::remove_all(folder);
}

}  // namespace
