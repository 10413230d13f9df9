// Parts of backgrounds: flat, dark shapes without ink outlines, so that moving things stand out in front of them.
// Squid buildings are pointed, octopus buildings are round.
#pragma once
#include "tools/drawing/drawing.h"

Drawing Soft(const std::string& path, const Paint& fill);  // a flat shape with round corners
Drawing Tower(bool squid, double x, double width, double height, double foot, const Paint& fill, int windows = 0);
Drawing Window(double x, double foot, double width, double height, Tone tone = "#ffd98a", double opacity = 0.8);
Drawing ClanMark(bool squid, double x, double y, double r, Tone tone);  // a diamond for squids, a ring for octopuses
Drawing Flag(bool squid, double x, double y, double height, Tone tone, double size = 1);
Drawing Lamp(double x, double y, double r, Tone tone);  // a soft glow
// A statue with one arm raised. The origin is below its feet.
Drawing Statue(bool squid, double size, Tone stone = "#f0c0a8", Tone line = "#a8688c");
Drawing Spectator(bool squid, Tone tone, bool cheers);
Drawing Coral(Tone tone);  // has an ink outline, because it is in the foreground
Drawing Fish(Tone tone);   // faces right
Drawing Jellyfish(Tone tone);
Drawing Starfish(Tone tone);
Drawing Kelp(double x, double foot, double height, const Paint& fill, double lean = 0);
Drawing AirBubbles(double left, double top, double width, double height, int count, Tone tone, unsigned seed);
