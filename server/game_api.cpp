#include "server/game_api.h"

#include <ctime>

#include "server/accounts.h"
#include "server/database.h"
#include "server/refusal.h"
#include "server/rooms.h"

namespace Backend {

namespace {

using Answer = nlohmann::ordered_json;  // games may rely on the order

Answer Success() { return {{"code", 0}, {"message", ""}}; }

WebAnswer ToWeb(const Answer& answer) { return {200, answer.dump(-1, ' ', false, Answer::error_handler_t::replace)}; }

Answer Describe(Answer answer, const Room& room) {
  answer["host"] = room.host;
  answer["room"] = room.id;
  answer["key"] = room.key;
  answer["security"] = room.security;
  answer["extra_data"] = room.extraData;
  return answer;
}

class GameApi {
public:
  GameApi(Accounts& accounts, Rooms& rooms, Database& database)
      : accounts(accounts), rooms(rooms), database(database) {}

  WebAnswer Login(const Json& body) {
    std::string name = accounts.EnterGame(TextOf(body, "user"), TextOf(body, "password"));
    Answer answer = Success();
    answer["user"] = name;
    answer["jwt"] = accounts.StartSession(name, Role::Game);
    if (!IsComputer(name)) answer["computer_password"] = accounts.ComputerPassword(name);
    return ToWeb(answer);
  }

  WebAnswer Register(const Json& body) {
    std::string name = TextOf(body, "user");
    if (IsComputer(name))
      throw Refusal(403, "A computer player comes with its player, and with the password from the player's login.");
    accounts.Create(name, TextOf(body, "password"), "");
    return ToWeb(Success());
  }

  WebAnswer CreateRoom(const std::string& player, const Json& body) {
    Room room = rooms.Create(player, IntegerOf(body, "security"), IntegerOf(body, "bet"), TextOf(body, "extra_data"));
    return ToWeb(Describe(Success(), room));
  }

  WebAnswer JoinRoom(const std::string& player, const Json& body) {
    return ToWeb(Describe(Success(), rooms.Join(player, TextOf(body, "room"), TextOf(body, "key"))));
  }

  WebAnswer ListRooms() {
    Answer answer = Success(), list = Answer::array();
    for (const Room& room : rooms.Open()) list.push_back(Describe(Answer::object(), room));
    answer["roomlist"] = list;
    return ToWeb(answer);
  }

  WebAnswer ShowRoom(const std::string& player) {
    auto room = rooms.Of(player);
    if (!room) throw Refusal(404, "You are in no room.");
    Answer answer = Describe(Success(), *room);
    answer["poolid"] = 0;
    return ToWeb(answer);
  }

  WebAnswer DeleteRoom(const std::string& player) {
    rooms.Leave(player);
    return ToWeb(Success());
  }

  WebAnswer KeepResult(const std::string& player, const Json& body) {
    std::string outcome = TextOf(body, "data");
    if (outcome != "200" && outcome != "0" && outcome != "406") throw Refusal(400, "This is no result of a match.");
    auto room = rooms.LastOf(player);
    if (!room) throw Refusal(409, "You have played no match.");
    database.Change([&](Sqlite& write) {
      write.Do("INSERT INTO result VALUES(?, ?, ?, ?, ?)", int64_t(time(nullptr)), room->id, player,
               room->host == player ? room->guest : room->host, outcome);
    });
    return ToWeb(Success());
  }

  std::string Player(const WebRequest& request) {
    auto name = accounts.SessionName(request.Header("jwt"), Role::Game);
    if (!name || *name != request.Header("user")) throw Refusal(401, "Please sign in again.");
    return *name;
  }

private:
  Accounts& accounts;
  Rooms& rooms;
  Database& database;
};

WebAnswer NoPartner() { throw Refusal(501, "This server has no gem pools."); }

// Turns refusals into answers that the game can read.
Route Game(std::string method, std::string path, std::function<WebAnswer(const WebRequest&)> answer,
           bool slow = false) {
  return Simple(
      std::move(method), std::move(path),
      [answer = std::move(answer)](const WebRequest& request) {
        try {
          return answer(request);
        } catch (const Refusal& refusal) {
          return ToWeb({{"code", refusal.status}, {"message", refusal.what()}});
        }
      },
      slow);
}

}  // namespace

std::vector<Route> GameRoutes(Accounts& accounts, Rooms& rooms, Database& database) {
  auto api = std::make_shared<GameApi>(accounts, rooms, database);
  return {
      Game(
          "POST", "/login", [=](auto& request) { return api->Login(request.Body()); }, true),
      Game(
          "POST", "/register", [=](auto& request) { return api->Register(request.Body()); }, true),
      Game("PUT", "/room", [=](auto& request) { return api->CreateRoom(api->Player(request), request.Body()); }),
      Game("POST", "/room", [=](auto& request) { return api->JoinRoom(api->Player(request), request.Body()); }),
      Game("GET", "/room", [=](auto& request) { return api->ShowRoom(api->Player(request)); }),
      Game("DELETE", "/room", [=](auto& request) { return api->DeleteRoom(api->Player(request)); }),
      Game("GET", "/rooms", [=](auto& request) { return api->Player(request), api->ListRooms(); }),
      Game("POST", "/fighting", [=](auto& request) { return api->KeepResult(api->Player(request), request.Body()); }),
      Game("GET", "/ai", [=](auto& request) { return api->Player(request), NoPartner(); }),
      Game("POST", "/pool", [=](auto& request) { return api->Player(request), NoPartner(); }),
      Game("GET", "/time",
           [=](auto& request) {
             return api->Player(request), WebAnswer{200, UtcNow("%d.%m.%Y - %H:%M:%S"), "text/plain"};
           }),
  };
}

}  // namespace Backend
