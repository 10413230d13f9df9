// The rules of the classic battle. Takes intents and fixed steps, tells everything through its events; knows no
// screen, no sound, no network and no player's record.
//
//   RingMatch match(setup, events);
//   match.Begin();                            // once the gates are open
//   match.Aim(Player::One, 2);                // while the finger is down
//   match.Shoot(Player::One);                 // when it lifts
//   match.Step();                             // each fixed step; a pause is no step
//   match.Side(Player::One), match.Shots()    // what there is to see
#pragma once
#include <deque>
#include <memory>

#include "game/battle_model/model/match_random.h"
#include "game/ring_battle/rules/ring_events.h"
#include "game/ring_battle/rules/ring_side.h"

namespace Model {

struct RingSetup {
  MatchSetup match;            // as the other battle's: mode, stage, length, seed, and both sides with rings and levels
  JSONGridData secondLife;     // the rings of the last stage's boss once it has come back
  std::array<int, 3> stock{};  // player one's special bubbles, as SPECIAL_KINDS
  bool spares = false;         // the computer holds its fire when few bubbles are left: for the first finisher ever
  int shotLimit = 0;           // of a puzzle; 0: the stage's own
};
SCENE_RECORD(RingSetup, match, secondLife, stock, spares, shotLimit)

struct RingIntent {
  enum class Kind {
    Aim,  // value: a lane
    StopAiming,
    Shoot,        // where it aims; nothing happens when the fighter isn't charging
    Switch,       // the loaded bubble and the next one change places
    NextSpecial,  // the selector goes on to the next kind in stock
    LoadSpecial,  // the selected one
    Choose,       // in a puzzle; value: a colour
    ThrowInk,     // in the finisher
  };
  Kind kind;
  int value = 0;
};

class RingMatch {
public:
  static constexpr float STEP = 0.02f;

  RingMatch(const RingSetup& setup, RingEvents& events);
  ~RingMatch();
  RingMatch(const RingMatch&) = delete;

  void Begin();
  void Step();

  // What players and computers want; done with the next step.
  void Ask(Player who, RingIntent intent) { asked.emplace_back(who, intent); }
  void Aim(Player who, int lane) { Ask(who, {RingIntent::Kind::Aim, lane}); }
  void StopAiming(Player who) { Ask(who, {RingIntent::Kind::StopAiming}); }
  void Shoot(Player who) { Ask(who, {RingIntent::Kind::Shoot}); }
  void Switch(Player who) { Ask(who, {RingIntent::Kind::Switch}); }

  const RingSetup& Setup() const { return setup; }
  RingPhase Phase() const { return phase; }
  GameResult Result() const { return result; }
  const RingSide& Side(Player who) const { return sides[static_cast<size_t>(who)]; }
  const std::vector<std::unique_ptr<RingShot>>& Shots() const { return shots; }
  const RingFinisher& Finisher() const { return finisher; }
  float Seconds() const { return static_cast<float>(steps) * STEP; }   // since the match was built
  float Clock() const { return clock; }                                // shown seconds left; -1 without a limit
  int ShotsLeft() const;                                               // of a puzzle
  const std::vector<BubbleTypes>& Colours() const { return colours; }  // of a puzzle, in the order of its chooser

private:
  void Fill(RingSide& side, const JSONGridData& grid);
  void Do(RingSide& side, RingIntent intent);
  void Fire(RingSide& side);
  void Fly(RingShot& shot);
  void Enter(RingPhase next);
  RingSide& Own(Player who) { return sides[static_cast<size_t>(who)]; }

  RingSetup setup;
  RingEvents& events;
  MatchRandom random;
  std::array<RingSide, 2> sides;
  std::vector<std::unique_ptr<RingShot>> shots;
  std::deque<std::pair<Player, RingIntent>> asked;
  std::vector<BubbleTypes> colours;
  RingFinisher finisher;
  RingPhase phase = RingPhase::Waiting;
  GameResult result = GameResult::NA;
  int steps = 0, lastShot = 0;
  float clock = -1;
};

}  // namespace Model
