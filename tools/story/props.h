// Props and the stairs of the story. Props have an ink outline; the stairs are drawn like a stage.
#pragma once
#include "tools/pictures/stage.h"

Drawing Soap();                                          // the origin is its middle
Drawing Crate(bool full);                                // a crate of soap that stands on the origin
Drawing Footprint(int number = 0);                       // a footprint of foam, with `number` beside it if above 0
Drawing GoldenRing(double radius, bool onBase = false);  // with a base it is a prize, without one a bubble wand
// The secret plan: a ball with a crown, over triangles that could be tents or flames.
Drawing Plan();
Drawing BubbleBack(double radius);  // a bubble around a fighter: draw the back, the fighter, then the front
Drawing BubbleFront(double radius);
Drawing Breath(double length);  // a breath that blows to the right
Drawing Keg();
Drawing Soot();

struct StairsLook {
  bool king = false, scientist = false;  // who is in the palace, behind a lit window
  double broad = 1;                      // scales the width of the steps
};
Stage Stairs(StairsLook look);  // the stairs up to the palace
