// What the server reads along while the two players of a room talk: how far each is on the way to their fight, who
// keeps the other one waiting, and who wins. Games say so when a battle stands, and which end they see.
#pragma once
#include <array>
#include <chrono>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/hook.h"
#include "server/protocol/match_messages.h"

namespace Backend {

// Knows the rules and follows a battle by the shots that are told: of their rings players may say anything. Safe to use
// from any thread.
class MatchUmpire {
public:
  virtual ~MatchUmpire() = default;
  // Seconds since the fight began. False when the rules don't allow it: then nobody is to hear of it.
  virtual bool Hear(bool byGuest, const MatchMessage& said, float time) = 0;
  virtual void PlayTo(float /*time*/) {}                        // or the next word would have to wait for it
  virtual std::string RingsSeen(bool byGuest, float time) = 0;  // his own first: a byte for each bubble's kind
  virtual std::array<uint8_t, 4> StatesSeen(bool /*byGuest*/) { return {}; }  // then; likewise
  virtual void TakeDice(const std::array<int64_t, 2>& /*dice*/) {}
  virtual std::array<int, 2> CountBubbles() = 0;    // host's and guest's, when the last shots have hit
  virtual std::optional<int> Result() = 0;          // as the host tells it, 0: it goes on; none: that isn't clear yet
  virtual std::string AnswerEnd(bool toGuest) = 0;  // in the other one's words; "" as long as it isn't clear
  virtual void Leave(bool guest) = 0;               // whoever was as good as beaten has lost
};

struct WatchedBattle {  // host's and guest's
  std::array<PlayerStateData, 2> choices;
  std::array<NamedLooks, 2> looks;
  std::shared_ptr<const std::string> bonuses;  // the table of what looks bring, as games get it; none: nothing
};

int64_t RandomDice();

// What a player says, read before anybody has to wait for it.
struct PlayersWords {
  PlayersWords(const std::string& text)
      : isRecord(text.find('{') != text.npos), message(isRecord ? ReadMatchMessage(text) : std::nullopt) {}
  bool SayWho() const;                         // a game begins to deal with the other one
  bool Fit(const std::string& version) const;  // his game has the rules of this one
  bool SayReady() const;                       // to fight
  bool isRecord;                               // no game reads anything else
  std::optional<MatchMessage> message;
};

class WatchedMatch {
public:
  // The way to a fight, the same for each one of a room. What comes too early reaches nobody, so that the other game
  // stands where this one does.
  enum class Step {
    Joined,
    Met,         // has said something
    Chosen,      // a fighter, and the host the length; it holds until they have fought
    Dealt,       // the battle stands on this side
    SeesBattle,  // the gates are open
    Ready,       // both are: they fight
  };
  using Time = std::chrono::steady_clock::time_point;
  enum class News { None, BattleStands, FightBegins, HostWon, GuestWon, Refused };  // the last: it counts for nobody
  static constexpr std::chrono::seconds Shortest{15};                               // nobody wins sooner
  static constexpr std::chrono::seconds MayContradict{6};  // a game that plays on says so at once

  News Hear(bool byGuest, const PlayersWords& said, bool withUmpire, Time now);
  void PlayOn(Time now) const;                          // though nobody says anything
  std::string RingsSeen(bool byGuest, Time now) const;  // by the umpire, during the fight; "" without one
  std::string WordFor(bool byGuest, bool withUmpire, Time now) const;  // what goes along with his words
  // What he hears at once, in the other one's words:
  // - when he has just told an end, or his rings after it: the umpire's word, who alone hears what they say of it.
  // - when he still says that he is ready, though both are: that the other one is, too, or that one would fight alone.
  //   Not if he is silent, or he would seem to be there.
  std::string TakeAnswer(bool toGuest, bool otherIsSilent = false);
  News Judge(Time now);           // likewise: who has won. Told once
  std::optional<News> TakeEnd();  // likewise, as soon as it is clear, and however short the battle was; None: a draw
  void MeetGuest(std::shared_ptr<const std::string> tableOfLooks = {}, Time now = {});  // a new one
  // Whoever has lost may go without a word, or a moment before: then it counts all the same, unless the winner's word
  // was all there is, and contradicted. The other one may ask for the answer.
  News Leave(bool guest, bool forGood, Time now);  // else his line is silent, and may come back

  bool Fought() const { return fought; }                       // a battle has stood on both sides
  bool FightBegan() const { return fightsSince.has_value(); }  // in the last battle that has stood on both sides
  bool IsOver() const;                                         // likewise
  bool WasGivenUp() const;                                     // likewise
  bool WasPlayedToTheEnd() const;                              // any battle of these two. Nobody has who gives in
  // Has said who he is: the guest at once, and then the host, whose game has begun to deal with him.
  bool HasGreeted(bool guest) const { return greeted[guest]; }
  // For longer than a slow line takes.
  bool OwesGreeting(bool guest, Time now, std::chrono::seconds longest = std::chrono::seconds(1)) const {
    return !greeted[guest] && (guest || greeted[true]) && now - greetingDue > longest;
  }
  // Nobody minds: he has waited so long for the other one, or both for nothing.
  bool MayGo(bool guest, Time now, std::chrono::seconds waited = std::chrono::seconds(10)) const {
    return HasWaited(guest, now, waited) || ComesToNothing(now);
  }
  void DismissUmpire() {  // nobody asks any more what was left
    outcomes = {OutcomeFor(false), OutcomeFor(true)};
    umpire = nullptr;
  }
  bool MayBegin(bool byGuest) const {  // the next battle, with his next word
    return steps[byGuest] == Step::Chosen && steps[!byGuest] >= Step::Dealt;
  }
  // The other one waits for him, and no game takes so long. To be slower than somebody who hurries is no fault.
  bool HoldsUp(bool guest, Time now) const;
  bool IsAhead(bool guest) const { return steps[guest] > steps[!guest]; }
  bool ComesToNothing(Time now) const;  // both have chosen, and should long have fought, whoever that is up to
  bool HasUmpire() const { return umpire != nullptr; }
  std::optional<bool> HasEnded() const;      // by the umpire; none: there is none
  std::string OutcomeFor(bool guest) const;  // likewise, as games tell it; "": there is none

  static inline int64_t (*newDice)() = RandomDice;  // 0: each draws by chance
  // Whoever knows the rules answers.
  static inline Hook<std::shared_ptr<MatchUmpire>(const WatchedBattle& battle)> callUmpire;

private:
  bool MaySay(bool byGuest, const PlayersWords& said) const;
  bool Choose(bool byGuest, const PlayerStateData& told, Time now);  // false: the other one mustn't hear it
  void Do(bool guest, Step step, Time now);
  bool HasWaited(bool guest, Time now, std::chrono::seconds longEnough) const;  // for the other one's next step
  bool BothHave(Step step) const { return steps[0] >= step && steps[1] >= step; }
  std::optional<float> FightTime(Time now) const;  // none: too long
  void Begin(bool withUmpire, Time now);
  News Decide(Time now);

  // Host's and guest's
  std::array<bool, 2> greeted{};
  std::array<Step, 2> steps{};  // until the fight is over
  std::array<bool, 2> sawEnd{};
  std::array<News, 2> winners{};              // by their words; none: a draw, or they haven't seen the end
  std::array<std::optional<Time>, 2> claims;  // to have won, as long as the other one says nothing against it
  std::array<PlayerStateData, 2> choices;     // as they were told last
  std::array<NamedLooks, 2> looks;            // likewise
  std::shared_ptr<const std::string> bonuses;
  std::array<int, 2> fighters{};  // of this battle
  std::array<MatchMessage, 2> firstBubbles;
  std::array<int64_t, 2> dice{};  // for the next battle

  Time greetingDue;                                       // since he has come the guest's, then the host's
  std::array<Time, size_t(Step::Ready) + 1> bothSince{};  // have they done a step
  std::array<Time, 2> aheadSince{};                       // of the other one
  std::array<Time::duration, 2> waited{};                 // for him until he caught up, since both have chosen
  bool fought = false, played = false;
  bool playedBefore = false;  // to its end, before this battle
  bool hasLasted = false;     // this fight, longer than anybody needs to give in
  bool decided = false;       // both named the same winner
  bool endTaken = false;
  Time since;  // the battle stands
  std::optional<Time> fightsSince;
  int seconds = 0;  // on its clock, as the host has named them
  std::shared_ptr<MatchUmpire> umpire;
  std::array<bool, 2> missesReady{};  // still says that he is, though both are: his line was away
  std::array<bool, 2> asksForEnd{}, knowsEnd{};
  std::array<std::string, 2> outcomes;  // once he is dismissed
};

}  // namespace Backend
