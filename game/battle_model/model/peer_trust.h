// What an opponent on another device is believed about his own side. His words come late and some are lost with a
// broken line, so not all of them fit what was seen here. Those that don't are believed, but counted: honest matches
// stay below these limits, and whoever needs more isn't believed any longer.
#pragma once
namespace Model {

class Model_Player;
enum class BubbleTypes;

class Luck {
public:
  bool Allows(bool lucky, float chance);  // false: nobody has that much

private:
  float expected = 0, spread = 0;
  int had = 0;
};

class Peer_Trust {  // one for each match
public:
  // In his hands is what is known here, or else what he has had the time to draw. `next` is drawn after a shot.
  bool CanHold(const Model_Player& peer, BubbleTypes one, BubbleTypes other, BubbleTypes next = {});
  bool CanLoad(const Model_Player& peer, BubbleTypes super);
  bool CanBreakStun(const Model_Player& peer);

private:
  bool Draws(const Model_Player& peer, BubbleTypes bubble);
  bool Lends(float level);  // of the meter, which may be fuller there

  int drawn = 0;
  float lent = 0;
  Luck rainbows, fitting;
};

}  // namespace Model
