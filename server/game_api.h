// The game server's web calls: signing in, rooms, results, the time. Refusals come as a "code" other than 0 with
// a "message" for the player, and never as a web error.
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
