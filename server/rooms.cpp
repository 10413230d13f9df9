#include "server/rooms.h"

#include <ranges>

#include "server/accounts.h"
#include "server/refusal.h"

namespace Backend {

namespace {

constexpr size_t MostLatest = 10;
constexpr auto OfLate = std::chrono::seconds(30);
constexpr auto HeartStops = std::chrono::seconds(110);  // a game's heart beats every 100 s
constexpr auto Remembered = std::chrono::minutes(30);   // a player who left; late results still find the room

int64_t CurrentMinute() {
  return std::chrono::duration_cast<std::chrono::minutes>(std::chrono::system_clock::now().time_since_epoch()).count();
}

}  // namespace

Room Rooms::Create(Room room) {
  if (IsComputer(room.host)) throw Refusal(403, "A computer player can't host a room.");
  room.id = Secrets::RandomText(12);
  room.key = room.security ? "1" : "0";
  std::lock_guard lock(mutex);
  Unseat(room.host);
  auto sameNumber = [&](const Room& other) { return other.number == room.number && OnOffer(other); };
  if (!room.number.empty() && std::ranges::any_of(rooms, sameNumber))
    throw Refusal(409, "Another room has this number.");
  rooms.push_back(std::move(room));
  Seat(rooms.back().host, std::prev(rooms.end()));
  return rooms.back();
}

Room Rooms::Join(const std::string& name, const std::string& id, const std::string& key) {
  std::lock_guard lock(mutex);
  Place room = std::ranges::find(rooms, id, &Room::id);
  if (room == rooms.end()) throw Refusal(404, "This room is gone.");
  if (room->guest == name) return *room;  // asked again, because the answer was lost
  if (room->host == name) throw Refusal(409, "This is your own room.");
  if (room->met) throw Refusal(409, "This room is full.");
  if (IsComputer(name) && name != ComputerOf(room->host))
    throw Refusal(403, "This computer player belongs to somebody else.");
  if (auto own = players.find(name); own != players.end() && own->second.room) {
    const Room& left = **own->second.room;
    if (left.host == name && !left.guest.empty()) throw Refusal(409, "Somebody has come to you.");
  }
  if (room->security && key != room->key) throw Refusal(403, "This room needs a key.");
  if (!IsComputer(name) && !OnOffer(*room)) throw Refusal(404, "This room is gone.");
  Unseat(name);
  room->guest = name;
  room->met = true;
  room->talked = {};
  Seat(name, room);
  players[room->host].Remember(*room);
  for (const std::string& player : {room->host, name}) {  // what they did before is their own affair
    players[player].heard = Clock::now();
    players[player].silence = {};
  }
  return *room;
}

void Rooms::Leave(const std::string& name) {
  std::lock_guard lock(mutex);
  Unseat(name);
}

std::vector<Room> Rooms::Open(const std::string& name, const std::string& number) const {
  std::lock_guard lock(mutex);
  std::vector<Room> open;
  for (const Room& room : rooms)
    if (!room.met && (room.host == name || (room.number == number && OnOffer(room)))) open.push_back(room);
  return open;
}

std::optional<Room> Rooms::Of(const std::string& name) const {
  std::lock_guard lock(mutex);
  auto player = players.find(name);
  if (player == players.end() || !player->second.room) return {};
  return **player->second.room;
}

bool Rooms::Stands(const std::string& room) const {
  std::lock_guard lock(mutex);
  return std::ranges::find(rooms, room, &Room::id) != rooms.end();
}

std::optional<Room> Rooms::LastOf(const std::string& name, const std::string& id) const {
  std::lock_guard lock(mutex);
  auto player = players.find(name);
  if (player == players.end()) return {};
  for (const Room& room : std::views::reverse(player->second.latest))
    if (id.empty() || room.id == id) return room;
  return {};
}

std::optional<Room> Rooms::Met(const std::string& name, const std::string& number) const {
  std::lock_guard lock(mutex);
  auto player = players.find(name);
  if (player == players.end()) return {};
  for (const Room& room : std::views::reverse(player->second.latest))
    if (room.met && room.number == number) return room;
  return {};
}

std::string Rooms::Listener(const std::string& name) {
  std::lock_guard lock(mutex);
  auto player = players.find(name);
  if (player == players.end() || !player->second.room) return "";
  Room& room = **player->second.room;
  room.spoken |= !room.guest.empty();
  Talk(room, name);
  return room.Other(name);
}

void Rooms::Talk(Room& room, const std::string& name) const {
  room.talked[name == room.guest] = CurrentMinute();
  if (!room.guest.empty() && room.talked[0] == room.talked[1]) CountMinute(room);
}

void Rooms::CountMinute(Room& room) const {
  const int64_t minute = CurrentMinute();
  if (std::exchange(room.played, minute) != minute) onPlayed(room);
}

void Rooms::Arrive(const std::string& name, const std::string& lobby) {
  std::lock_guard lock(mutex);
  Player& player = players[name];
  player.linked = true;
  player.Speak();
  const std::string before = std::exchange(player.lobby, lobby);
  if (!player.room) return;
  if ((*player.room)->met && !before.empty() && before != lobby) onGivenUp(**player.room, name);  // started anew
  if (!(*player.room)->met && (*player.room)->lobby != lobby) End(*player.room);
}

void Rooms::Lose(const std::string& name) {
  std::lock_guard lock(mutex);
  players[name].linked = false;
  players[name].awaySince = Clock::now();
}

void Rooms::Hear(const std::string& name) {
  std::lock_guard lock(mutex);
  players[name].Speak();
}

void Rooms::Player::Speak() {
  const auto now = Clock::now(), before = std::exchange(heard, now);
  if (now - before < silence && now - silenceEnd < OfLate) return;
  silence = now - before;
  silenceEnd = now;
}

void Rooms::Player::Remember(const Room& room) {
  if (!latest.empty() && (latest.back().id == room.id || !latest.back().met)) latest.pop_back();
  latest.push_back(room);
  if (latest.size() > MostLatest) latest.erase(latest.begin());
}

double Rooms::Silence(const std::string& name) const {
  std::lock_guard lock(mutex);
  auto found = players.find(name);
  if (found == players.end()) return std::chrono::duration<double>(Remembered).count();
  return found->second.Silence();
}

double Rooms::Player::Silence() const {
  const auto now = Clock::now();
  auto longest = now - heard;
  if (now - silenceEnd < OfLate) longest = std::max(longest, silence);
  return std::chrono::duration<double>(longest).count();
}

std::string Rooms::WhoGaveUp(const Room& room, const std::string& leaver) const {
  if (room.guest.empty()) return "";
  if (IsComputer(room.guest)) return room.host;
  constexpr double heartbeat = 2, noLine = 2 * heartbeat;
  const std::string& other = room.Other(leaver);
  const double own = players.at(leaver).Silence(), theirs = players.at(other).Silence();
  if (std::max(own, theirs) < noLine) return leaver;
  if (std::abs(own - theirs) < heartbeat) return "";
  return own > theirs ? leaver : other;
}

void Rooms::EndForsaken(Clock::time_point now) {
  std::lock_guard lock(mutex);
  for (Place room = rooms.begin(); room != rooms.end();) {
    Place next = std::next(room);
    const Player& host = players.at(room->host);
    if (IsComputer(room->guest) && host.linked && now - host.heard < HeartStops) CountMinute(*room);
    if (Forsaken(room->host, now)) Unseat(std::string(room->host));
    else if (!room->guest.empty() && !IsComputer(room->guest) && Forsaken(room->guest, now))
      Unseat(std::string(room->guest));
    room = next;
  }
  std::erase_if(players, [&](const auto& entry) {
    const Player& player = entry.second;
    return !player.room && !player.linked && now - player.awaySince > Remembered;
  });
}

bool Rooms::Forsaken(const std::string& name, Clock::time_point now) const {
  const Player& player = players.at(name);
  return !player.linked && now - player.awaySince > grace;
}

void Rooms::Seat(const std::string& name, Place room) {
  Player& player = players[name];
  player.room = room;
  player.Remember(*room);
  if (!player.linked) player.awaySince = Clock::now();
}

void Rooms::Unseat(const std::string& name) {
  auto player = players.find(name);
  if (player == players.end() || !player->second.room) return;
  Place room = *player->second.room;
  if (const std::string gaveUp = WhoGaveUp(*room, name); !gaveUp.empty()) onGivenUp(*room, gaveUp);
  if (room->host == name) {
    End(room);
  } else {
    room->met = room->spoken || room->bet > 0 || IsComputer(name);
    room->guest.clear();
    player->second.room.reset();
  }
}

void Rooms::End(Place room) {
  for (const std::string& name : {room->host, room->guest})
    if (!name.empty()) players[name].room.reset();
  rooms.erase(room);
}

}  // namespace Backend
