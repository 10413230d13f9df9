// The game server's web calls: login, rooms, results, the time. Errors have status 200, a "code" other than 0 and a
// "message" for the player.
#pragma once
#include "server/web.h"

struct ServerLimits;

namespace Backend {

class Accounts;
class Database;
class Partner;
class Rooms;

WebApi GameApi(Accounts& accounts, Rooms& rooms, Database& database, const ServerLimits& limits, Partner* partner);

}  // namespace Backend
