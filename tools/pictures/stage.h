// The canvas of a battle's background. Its left and right edges meet, so that it can scroll without end;
// its middle 1280 x 720 is what every display shows, the rest is for wide and tall ones.
#pragma once
#include <random>

#include "tools/pictures/scenery.h"

class Stage {
public:
  static constexpr double middle = 640, width = 1680, left = middle - width / 2, right = middle + width / 2;
  static constexpr double top = -120, bottom = 840, height = bottom - top;
  static constexpr int rows = 3;

  Drawing drawing;
  Drawing crowd[rows];  // each row by itself, so that it can move; the last one is for tall displays

  explicit Stage(unsigned seed) : dice(seed * 7919 + 1), seed(seed) {}
  Stage& operator+=(const Drawing& more) { return drawing += more, *this; }

  // Top to bottom; the light falls from a place above.
  struct Sun {
    double x = middle;
    Tone tone = "#fbffe4";
    double rays = 0.24, bright = 0.55;
  };
  void Water(const std::vector<Tone>& tones, const Sun& sun);
  void Water(const std::vector<Tone>& tones) { Water(tones, Sun{}); }
  void Land(double y, double swing, const Paint& fill, int waves = 3, double shift = 0);  // rolling ground
  Drawing Whole() const;                                                                  // with its crowd

  // One after the other at about that distance, the landmark's place left clear.
  // What crosses an edge of the canvas goes on at the other one.
  struct Row {
    double step, shift = 0, clear = 0;
  };
  Drawing Along(Row row, const std::function<Drawing(double x, bool squid, int index)>& draw) const;

  // Rows of heads, squids left, octopuses right; every other one with the hat of the place.
  using Hat = Drawing (*)(double size, const Paint& tone);
  void Crowd(Tone squids, Tone octopuses, Tone deep, Hat hat = nullptr);
  void Air(int count = 22, Tone tone = "#e6ffff");

  double Chance() { return double(dice() % 10000) / 10000; }

private:
  static Drawing Ground(double y, double swing, const Paint& fill, int waves, double shift);

  std::minstd_rand dice;
  unsigned seed;
};

// Light that runs down a part of the canvas.
inline Paint Tones(Tone high, Tone low, double from = 160, double to = 640) {
  return Linear(0, from, 0, to, {{0, high}, {1, low}});
}
// Where number i of `count` stands, when they share the way evenly.
inline double Spread(int i, int count, double from, double to) { return from + (to - from) * (i + 0.5) / count; }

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
