// Bursts, sparks, trails and light. What is white is tinted by the game.
#pragma once
#include "tools/drawing/drawing.h"

Drawing Burst(double radius, const Paint& fill, int tips = 10, int seed = 1);  // ragged, with an ink edge
Drawing Glow(double radius, Tone tone);                   // soft light, the strongest in the middle
Drawing Beams(double radius, Tone tone, int count = 16);  // light in wedges, fading outwards
Drawing Blot(int shape);                                  // ink on something, 0 to 2
