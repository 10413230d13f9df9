// Who lets others down in public rooms, and how the server keeps him from doing it again and again. Nobody is shut out:
// whoever did it lately waits until those have met who didn't.
//
// - A meeting has come to something when a match was played to its end. Else it was up to whoever gave in, was silent
//   or later than any game is, or to the one who went; or to nobody, if he had waited for the other through a whole
//   clock, or both were silent.
// - Once is an accident. From the second meeting in vain he and whom he would meet must both have looked for somebody
//   else, in rooms of their own, four seconds longer each time; a search takes fifteen. So must two who meet in vain
//   again, whoever that is up to, and twelve seconds at least: one of them may have many accounts. A match that is
//   played makes up for two, and ten minutes for one.
// - One person has a hundred accounts, but one network: all of it answer together for what they do to others elsewhere,
//   but for those who have played their last match there to its end. Among themselves each answers for himself. While
//   two are together it counts as half in vain, or a hundred could begin at once; but a school whose players are all in
//   the middle of a match isn't kept waiting for longer than a search takes.
//
// A room that is gone as soon as it is on offer takes others' time, too, but that happens to anybody, and counts as a
// part of a meeting. A guest who is turned away since the computer has come is the host's fault only if he had to wait.
//
// In a private room one waits for somebody whom the server can't tell from strangers who know the number, too. So
// whoever has lately kept a player from fighting, or broken their fight off, comes after all who look for somebody
// under that number and did so less often: counted by their networks, then by themselves. Not for long, since those may
// only look.
#pragma once
#include <chrono>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "server/room.h"
#include "server/sweep.h"

namespace Backend {

class Spoilsports {
public:
  using Time = std::chrono::steady_clock::time_point;
  using Seconds = std::chrono::duration<float>;

  void Arrive(const std::string& player, const std::string& network) { players[player].network = network; }
  void Forget(const std::string& player) { players.erase(player); }

  void SeeThemMeet(Room& room, Time now);
  void SeeGuestTurnedAway(const Room& room, Time now);                   // the host's computer has come
  void SeeHimGo(const Room& room, const std::string& player, Time now);  // out of it, or his line has failed

  // In private rooms
  void SeeHimLook(const std::string& player, const std::string& number, Time now);  // for somebody under that number
  bool OthersComeFirst(const Room& room, const std::string& guest, Time now) const;

  // In public ones: so long both have to have looked for somebody else.
  Seconds KeptApart(const std::string& one, const std::string& other, Time now) const;

  void Forgive(Time now);  // looks at some of them

private:
  struct HeldUp {
    std::string byWhom, network;
    Time at;
  };
  struct Player {
    std::string network;
    std::vector<HeldUp> heldUp;  // in private rooms, lately
    Time othersFirst;            // until then, since the last time
    bool playsToTheEnd = false;  // with players elsewhere, the last time
  };
  struct Searcher {
    std::string name;
    Time lookedAt;
  };
  struct Record {
    float inVain = 0;  // meetings
    Time since;
    float At(Time now) const;
  };
  struct Answerable {  // for two who meet: their networks, or they themselves when they share one
    const std::string &one, &other;
    bool areNeighbours;
    std::string Both() const;
  };
  const Player& Of(const std::string& name) const;
  Answerable WhoAnswers(const std::string& one, const std::string& other) const;
  float InVain(const std::string& name, Time now) const;
  void Count(const std::string& name, float meetings, Time now);
  void SeePrivateMeetingEnd(const Room& room, const std::string& leaver, Time now);
  void HoldUp(const std::string& player, const std::string& by, Time::duration lasted, Time now);
  std::pair<int, int> TimesHeldUp(const std::string& player, const std::string& by, Time now) const;
  void Settle(const Room& room, float ofHost, float ofGuest, Time now);  // what their meeting counts in the end

  std::unordered_map<std::string, Player> players;
  std::unordered_map<std::string, Record> records;  // of players, networks, and two of them towards each other
  Sweep<decltype(records)> sweep;
  std::unordered_map<std::string, std::vector<Searcher>> searchers;  // by the number
  Sweep<decltype(searchers)> sweepSearchers;
};

}  // namespace Backend
