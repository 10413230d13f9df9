// The background of a battle. Its left and right edge match, so that it can scroll endlessly.
// All displays show the middle 1280 x 720; wide and tall ones show more.
#pragma once
#include <random>

#include "tools/pictures/scenery.h"

class Stage {
public:
  static constexpr double middle = 640, width = 1680, left = middle - width / 2, right = middle + width / 2;
  static constexpr double top = -120, bottom = 840, height = bottom - top;
  static constexpr int rows = 3;

  Drawing drawing;
  Drawing crowd[rows];  // rows that are animated separately; the last one is only visible on tall displays

  explicit Stage(unsigned seed) : random(seed * 7919 + 1), seed(seed) {}
  Stage& operator+=(const Drawing& more) { return drawing += more, *this; }

  struct Sun {  // light from above
    double x = middle;
    Tone tone = "#fbffe4";
    double rays = 0.24, bright = 0.55;  // opacity of the rays, and of the glow around the sun; 0 for none
  };
  // Fills the background with a gradient from top to bottom, and adds the sun's light.
  void AddWater(const std::vector<Tone>& tones, const Sun& sun);
  void AddWater(const std::vector<Tone>& tones) { AddWater(tones, Sun{}); }
  void AddHills(double y, double swing, const Paint& fill, int waves = 3, double shift = 0);
  Drawing WithCrowd() const;

  // The places of objects in a row: about `step` apart, moved to the right by `shift`. `clear` units on both sides of
  // the middle stay free, for the landmark.
  struct Row {
    double step, shift = 0, clear = 0;
  };
  // Draws a row of objects. Objects that cross the left edge continue at the right edge, and the reverse.
  Drawing Repeat(Row row, const std::function<Drawing(double x, bool squid, int index)>& draw) const;

  using Hat = Drawing (*)(double size, const Paint& tone);
  // Adds rows of spectators, squids left and octopuses right. Every other one wears `hat`.
  void AddCrowd(Tone squids, Tone octopuses, Tone deep, Hat hat = nullptr);
  void AddAirBubbles(int count = 22, Tone tone = "#e6ffff");

  double RandomFraction() { return double(random() % 10000) / 10000; }

private:
  static Drawing Ground(double y, double swing, const Paint& fill, int waves, double shift);

  std::minstd_rand random;
  unsigned seed;
};

// A vertical gradient between two heights of the background.
inline Paint GradientBetween(Tone high, Tone low, double from = 160, double to = 640) {
  return Linear(0, from, 0, to, {{0, high}, {1, low}});
}
// The position of object i of `count` evenly spaced objects.
inline double EvenPosition(int i, int count, double from, double to) { return from + (to - from) * (i + 0.5) / count; }

Drawing StrawHat(double size, const Paint& tone);
Drawing GraduateHat(double size, const Paint& tone);
Drawing Helmet(double size, const Paint& tone);
Drawing TopHat(double size, const Paint& tone);
Drawing SmallCrown(double size, const Paint& tone);
Drawing Pennant(double size, const Paint& tone);
Drawing Mug(double size, const Paint& tone);

Stage Farmland();
Stage CityGates();
Stage MarketPlace();
Stage Tavern();
Stage Suburbia();
Stage University();
Stage Broadway();
Stage Stadium();
Stage ArmyBase();
Stage Parliament();
Stage SecretBase();
Stage Palace();
