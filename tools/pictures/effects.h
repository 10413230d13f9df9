// Bursts, sparks, trails and light. The game tints the white ones.
#pragma once
#include "tools/drawing/drawing.h"

Drawing Burst(double radius, const Paint& fill, int tips = 10, int seed = 1);  // a ragged star with an ink outline
Drawing Glow(double radius, Tone tone);                                        // soft light, brightest in the middle
Drawing Beams(double radius, Tone tone, int count = 16);                       // rays that fade outwards
Drawing Blot(int shape);  // an ink blot; there are three shapes, 0 to 2
