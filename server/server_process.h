// The server as a separate process, for tests and benchmarks. The destructor kills it, unless `Stop` was called.
#pragma once
#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string>
#include <utility>

class ServerProcess {
public:
  pid_t id = 0;
  int webPort = 0, gamePort = 0;

  // Pass the ports of a killed server to replace it.
  explicit ServerProcess(const std::string& folder, bool partner = false, int webPort = 0, int gamePort = 0) {
    std::string settings = folder + "/settings.json";
    std::ofstream(settings) << nlohmann::json{{"folder", folder},
                                              {"address", "127.0.0.1"},
                                              {"webPort", webPort},
                                              {"gamePort", gamePort},
                                              {"partner", partner}};
    std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "vorlank_server";
    const std::string log = folder + "/log";  // what it writes to the terminal
    int ends[2];
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    char* words[] = {program.data(), settings.data(), nullptr};
    bool started =
        pipe(ends) == 0 && posix_spawn_file_actions_adddup2(&actions, ends[1], 1) == 0 &&
        posix_spawn_file_actions_addclose(&actions, ends[0]) == 0 &&
        posix_spawn_file_actions_addopen(&actions, 2, log.c_str(), O_WRONLY | O_CREAT | O_APPEND, 0600) == 0 &&
        posix_spawn(&id, program.c_str(), &actions, nullptr, words, environ) == 0;
    posix_spawn_file_actions_destroy(&actions);
    if (!started) throw std::runtime_error("Can't start " + program);
    close(ends[1]);
    FILE* said = fdopen(ends[0], "r");
    int ports = fscanf(said, "Vorlank server: web port %d, game port %d", &this->webPort, &this->gamePort);
    fclose(said);
    if (ports != 2) throw std::runtime_error(program + " printed no ports");
  }
  ~ServerProcess() { End(SIGKILL); }
  void Stop() { End(SIGTERM); }  // a clean shutdown, which also writes a copy of the database
  ServerProcess(const ServerProcess&) = delete;

  double MemoryMb() const {
    std::ifstream in("/proc/" + std::to_string(id) + "/statm");
    long all = 0, held = 0;
    in >> all >> held;
    return double(held) * double(sysconf(_SC_PAGESIZE)) / 1e6;
  }

private:
  void End(int signal) {
    if (id == 0) return;
    kill(id, signal);
    waitpid(std::exchange(id, 0), nullptr, 0);
  }
};
