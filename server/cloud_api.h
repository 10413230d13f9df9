// The cloud's web calls: accounts, the players' records, leaderboards, configuration, and reports from the games.
// server/api.md describes each call.
#pragma once
#include <string>
#include <vector>

#include "server/web.h"

struct ServerLimits;

namespace Backend {

class Accounts;
class Database;
class RemoteConfig;
class Rooms;

struct CloudPlaces {
  std::string folder;      // for mails and reports
  std::string webAddress;  // how players reach this server
  int webPort, gamePort;
};

WebApi CloudApi(Accounts& accounts, Database& database, Rooms& rooms, RemoteConfig& config, const CloudPlaces& places,
                const ServerLimits& limits);

// The groups of routes that make up the `CloudApi`:
std::vector<Route> AccountRoutes(Accounts& accounts, const CloudPlaces& places);
std::vector<Route> RecordRoutes(Database& database, const ServerLimits& limits);
std::vector<Route> PublicRoutes(Database& database, RemoteConfig& config, Rooms& rooms, const CloudPlaces& places,
                                const ServerLimits& limits);

}  // namespace Backend
