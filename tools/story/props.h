// The few things that only the story has. What stands in front has an ink edge; the stairs are a place like the stages.
#pragma once
#include "tools/pictures/stage.h"

Drawing Soap();                                          // its middle at the origin
Drawing Crate(bool full);                                // of soap; stands on the origin
Drawing Footprint(int number = 0);                       // of one soapy foot, counted or not
Drawing GoldenRing(double radius, bool onBase = false);  // on its base it is a prize, otherwise a bubble wand
Drawing Plan();                                          // a ball, a crown in it, points below. Tents? Flames?
Drawing BubbleBack(double radius);  // large enough for a king: back, then who sits in it, then front
Drawing BubbleFront(double radius);
Drawing Breath(double length);  // blown to the right
Drawing Keg();
Drawing Soot();

// 212 steps up to the palace, where a window is lit or two; broad for who rests on them.
struct StairsLook {
  bool king = false, scientist = false;  // at home
  double broad = 1;
};
Stage Stairs(StairsLook look);
