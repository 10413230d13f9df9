// What a side that is played on another device can have: bubbles, time for its shots, a meter that pays. All of it
// follows from rules that both know, so its words are not believed but reckoned. They come late, and it may have heard
// late of what happened here: so it is judged by every moment of the last seconds, and what it has had too early is
// missing to it later.
#pragma once
#include <array>

#include "game/battle_model/model/bubble_type_set.h"

namespace Model {

class Model_Player;
enum class BubbleTypes;

struct DrawChances {  // what decides on a side's next bubble
  float rainbow = 0;
  float fitting = 0;           // that it is one of the opponent's
  BubbleTypeSet ends, others;  // at the ends of his rings; only behind them
  bool operator==(const DrawChances&) const = default;
};

class Peer_Account {
public:
  struct Credit {      // how far honest ones are off on bad lines
    float heardLate;   // seconds: the rings that it has gone by may be so old
    float stunIsNews;  // seconds: so long it may not know that it is stunned
    float early;       // seconds: its bubble may be loaded there so long before it is here
    float drawnEarly;  // seconds: all its bubbles together may have taken so much less to load
    float meter;       // may be fuller there by so much
    int unheard;       // so many bubbles that it has drawn may never have been heard of: shots get lost with a line
  };

  void Open(const Model_Player& peer);  // with its first bubbles
  bool IsOpen() const { return latest >= 0; }
  void Watch(const Model_Player& peer);  // each step

  // `kept` is what it holds besides, `drawn` how many bubbles it has drawn by then; 0: it doesn't say.
  bool PaysShot(const Model_Player& peer, BubbleTypes shot, BubbleTypes kept, int drawn);
  bool MayLoad(const Model_Player& peer, BubbleTypes super) const;  // it is paid when it is shot
  bool PaysSpecialShot(Model_Player& peer);
  bool PaysStunBreak(Model_Player& peer);
  void Give(BubbleTypes bubble);  // without a draw
  float Earn(float meter);        // what is left of it once it has paid its debt

private:
  struct Situation {  // what decides on all that it may have
    DrawChances chances;
    int behind;  // bubbles
    bool mayBreakStun;
    bool operator==(const Situation&) const = default;
  };
  struct Moment {
    Situation situation;
    float until;
  };
  struct Held {
    BubbleTypeSet may;  // be one of these
    int draw = 0;       // which one it was; 0: it wasn't drawn by the dice
    float since = 0;
  };
  static Situation Now(const Model_Player& peer);
  void Remember(const Model_Player& peer);
  bool IsRecent(const Moment& was) const { return was.until >= now - credit.heardLate; }
  bool WasSo(auto&& condition) const;  // in some recent situation
  bool PaysTime(const Model_Player& peer, int shots);
  void Draw(const Model_Player& peer);
  void Hold(const Held& bubble);
  bool TakeFromHand(BubbleTypes shot, BubbleTypes kept);
  bool Borrow(Model_Player& peer, float meter);

  Credit credit{};
  std::array<Moment, 32> moments{};  // in turn
  int latest = -1;                   // of the moments; -1: it is not open
  std::array<Held, 4> hand{};        // the latest first
  int held = 0;                      // so many of them
  int draws = 0;                     // so far
  int unheard = 0;                   // draws that no shot here explains
  int forgiven = 0;                  // shots that came too early
  int hasty = 0;                     // all of them
  float waitsUntil = 0;              // who was too hasty too often
  float now = 0;                     // the match's time
  float loading = 0;                 // what of it has served to load: nobody draws faster
  float due = 0;                     // when its next shot is loaded, if no stun comes in between
  float stunnedSince = 0;
  float owed = 0;  // of the meter
};

}  // namespace Model
