// What a side that is played on another device can have: bubbles, time for its shots, a meter that pays. All of it
// follows from rules that both know, so its words are not believed but reckoned. They come late, and it may have heard
// late of what happened here: so it is judged by every moment of the last seconds, and what it has had too early is
// missing to it later.
#pragma once
#include <array>

#include "game/battle_model/model/match_end_score_card.h"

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
  struct Credit {                                      // what honest ones need on bad lines
    float heardLate, stunIsNews, early, draws, meter;  // seconds, but for the last
  };

  void Open(const Model_Player& peer);  // with its first bubbles
  bool IsOpen() const { return moment >= 0; }
  void Watch(const Model_Player& peer);  // each step

  // `kept` is what it holds besides, `draws` all bubbles that it has drawn by then.
  bool PaysShot(const Model_Player& peer, BubbleTypes shot, BubbleTypes kept, int draws);
  bool MayLoad(const Model_Player& peer, BubbleTypes super) const;  // it is paid when it is shot
  bool PaysSpecialShot(Model_Player& peer);
  bool PaysStunBreak(Model_Player& peer);
  void Give(BubbleTypes bubble);  // without a draw
  float Earn(float meter);        // what is left of it once it has paid its debt

private:
  struct Moment {
    float until;
    DrawChances chances;
    int behind;  // bubbles
    bool mayBreakStun;
    bool operator==(const Moment&) const = default;
  };
  struct Held {
    BubbleTypeSet may;  // be one of these
    int draw;
    float since;
  };
  static Moment Now(const Model_Player& peer);
  bool WasSo(auto&& condition) const;  // at some moment of the last seconds
  bool PaysTime(const Model_Player& peer, int shots);
  void Draw(const Model_Player& peer, int draw);
  void Hold(const Held& bubble);
  bool Borrow(Model_Player& peer, float meter);

  Credit most{};
  std::array<Moment, 32> moments{};  // in turn
  int moment = -1;                   // the latest; none: it is not open
  std::array<Held, 4> hand{};        // the latest first; a few more than two where a special bubble took a place
  int held = 0, draws = 0;
  int forgiven = 0;   // shots that came too early
  float now = 0;      // the match's time
  float loading = 0;  // what of it has served to load: nobody draws faster
  float due = 0;      // when its next shot is loaded, if no stun comes in between
  float stunnedSince = 0;
  float owed = 0;  // of the meter
};

}  // namespace Model
