// How a server is set up. `vorlank_server` reads it from a file; the game fills it in itself.
#pragma once
#include <chrono>
#include <functional>
#include <string>

// What one account, or one caller's address, may do. Whoever wants more is asked to wait, or loses the connection.
// Common games stay far below; settings.json says what each one counts.
struct ServerLimits {
  int wrongPasswords = 10, joins = 30, numbers = 30, newAccounts = 60, resetMails = 3, reports = 600;
  int messagesEachSecond = 20, connections = 200;
  int callKilobytes = 256, recordKilobytes = 2048;
  bool trustScores = false;  // leaderboards show what games say
};

struct ServerSettings {
  std::string folder = "server-data";  // accounts, records, configuration, mail; made when missing
  std::string address = "0.0.0.0";     // who may call: "127.0.0.1" is this computer only
  int webPort = 8080;                  // 0: any free one
  int gamePort = 14001;                // 0: any free one
  std::string webAddress;              // how players reach us, for links in mails; none: by its own address
  std::string proxy;                   // the address of one before us that says who calls in "X-Forwarded-For"
  bool partner = false;                // players can stake gems: this server plays the platform that keeps them
  bool copies = false;   // nobody looks after it: it keeps a second players.db and key, and mends what is damaged
  int awaySeconds = 10;  // so long a host may lose its link before its room ends
  ServerLimits limits;
  std::function<std::chrono::steady_clock::time_point()> now = std::chrono::steady_clock::now;  // the rooms' clock

  static ServerSettings FromFile(const std::string& file);  // names what is wrong in it
};
