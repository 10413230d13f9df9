#include "tools/pictures/stage.h"

#include "tools/pictures/pictures.h"

void Stage::AddWater(const std::vector<Tone>& tones, const Sun& sun) {
  Stops stops;
  for (Tone tone : tones) stops.push_back({double(stops.size()) / double(tones.size() - 1), tone});
  *this += Rect(left, top, width, height, 0, Linear(0, top + 60, 0, bottom - 60, stops));
  if (sun.bright > 0)
    *this += Rect(
        left, top, width, height, 0,
        Radial(sun.x, top, 620, {{0, sun.tone, sun.bright}, {0.35, sun.tone, sun.bright * 0.4}, {1, sun.tone, 0}}));
  if (sun.rays <= 0) return;
  Paint ray = Linear(0, top, 0, 620, {{0, sun.tone, sun.rays}, {1, sun.tone, 0}});
  constexpr double rays[][4] = {{-90, -40, -380, -220}, {-40, -6, -150, -60},     {12, 40, 20, 130},
                                {52, 92, 200, 360},     {-140, -110, -560, -430}, {110, 140, 430, 560}};
  for (auto [a, b, c, d] : rays)
    *this += Path(SvgText("M", sun.x + a, top, "H", sun.x + b, "L", sun.x + d, 640, "H", sun.x + c, "Z"), ray);
}

void Stage::AddHills(double y, double swing, const Paint& fill, int waves, double shift) {
  *this += Ground(y, swing, fill, waves, shift);
}

Drawing Stage::Ground(double y, double swing, const Paint& fill, int waves, double shift) {
  Points line;
  for (int i = -1; i <= 33; i++)
    line.push_back({float(left + width * i / 32), float(y + swing * std::sin(2 * M_PI * waves * i / 32 + shift))});
  return Path(Curve(line) + SvgText("V", bottom + 10, "H", left - 60, "Z"), fill);
}

Drawing Stage::Repeat(Row row, const std::function<Drawing(double, bool, int)>& draw) const {
  constexpr double reach = 320;  // objects may extend this far from their x position
  int count = int(std::lround(width / row.step));
  double step = width / count, first = row.shift / row.step * step;
  Drawing all;
  for (int k = 0; k < count; k++) {
    double x = middle + first + step * (k - count / 2);
    if (std::abs(x - middle) < row.clear) continue;
    Drawing one = draw(x, x < middle, k);
    all += one;
    if (x < left + reach) all += one.At(width, 0);
    if (x > right - reach) all += one.At(-width, 0);
  }
  return all;
}

void Stage::AddCrowd(Tone squids, Tone octopuses, Tone deep, Hat hat) {
  struct {
    double y, size, step, shift, near;
  } places[rows] = {{646, 0.86, 61, 0, 0.5}, {684, 1.08, 71, 35, 0.34}, {792, 1.36, 92, 0, 0.2}};
  for (int r = 0; r < rows; r++) {
    const auto& row = places[r];
    crowd[r] += Repeat({row.step, row.shift}, [&](double x, bool squid, int i) {
      Tone tone = Mix(Mix(deep, squid ? squids : octopuses, row.near), white, 0.07 * RandomFraction());
      Drawing one = Spectator(squid, tone, RandomFraction() < 0.4);
      if (hat && i % 2) one += hat(1, Mix(tone, white, 0.2)).At(0, squid ? -35 : -28);
      return one.At(x + RandomFraction() * 16 - 8, row.y + RandomFraction() * 10 - 5, 0, row.size);
    });
    if (row.size < 1) continue;
    double ground = row.y + 16;
    const Drawing floor = Ground(
        ground, 6,
        Linear(0, ground - 14, 0, ground + 80, {{0, Mix(deep, squids, 0.12)}, {1, Mix(deep, "#120c3a", 0.45)}}), 2, 0);
    crowd[r] += floor;
    *this += floor;  // added to the background, too: it must stay visible when the crowd is hidden
  }
}

Drawing Stage::WithCrowd() const {
  Drawing all = drawing;
  for (const Drawing& row : crowd) all += row;
  return all;
}

void Stage::AddAirBubbles(int count, Tone tone) {
  *this += AirBubbles(left + 10, top + 40, width - 20, 680, count, tone, seed);
}

Drawing StrawHat(double s, const Paint& c) {
  return Ellipse(0, 3 * s, 21 * s, 4.6 * s, c) +
         Path(SvgText("M", -11 * s, 3 * s, "q", 11 * s, -24 * s, 22 * s, 0, "Z"), c);
}
Drawing GraduateHat(double s, const Paint& c) {
  return Path(SvgText("M", -20 * s, -3 * s, "l", 20 * s, -9 * s, "l", 20 * s, 9 * s, "l", -20 * s, 9 * s, "Z"), c) +
         Line(SvgText("M", 15 * s, -2 * s, "l", 2 * s, 13 * s), c, 2.6);
}
Drawing Helmet(double s, const Paint& c) {
  return Path(SvgText("M", -18 * s, 6 * s, "c", 0, -26 * s, 36 * s, -26 * s, 36 * s, 0, "Z"), c);
}
Drawing TopHat(double s, const Paint& c) {
  return Rect(-10 * s, -18 * s, 20 * s, 20 * s, 2, c) + Rect(-17 * s, -s, 34 * s, 5 * s, 2.4, c);
}
Drawing SmallCrown(double s, const Paint& c) {
  return Path("M-13 3l-3 -16l9 7l7 -12l7 12l9 -7l-3 16Z", c).Scaled(s, s);
}
Drawing Pennant(double s, const Paint& c) {
  return (Line("M20 22l6 -26", c, 3) + Path("M26 -4l19 5l-17 9Z", c)).Scaled(s, s);
}
Drawing Mug(double s, const Paint& c) {
  return (Rect(17, -8, 15, 17, 3, c) + Circle(34, 0, 5, "none", c, 3) + Ellipse(24.5, -9, 9, 4, white).Faded(0.4))
      .Scaled(s, s);
}

// The stage's landmark in a circle, for the adventure's map. Locked stages are tinted blue.
static Drawing RoundView(const Stage& stage, bool unlocked) {
  constexpr double r = 60, scale = 0.215;
  Drawing view = stage.WithCrowd().At(-Stage::middle * scale, -345 * scale, 0, scale);
  if (!unlocked) view += Circle(0, 0, r, VerticalGradient({"#3f7ff0", "#2338a8"})).Faded(0.62);
  else view += Ellipse(0, -r * 0.72, r * 0.55, r * 0.17, white).Faded(0.4);
  return Ellipse(0, 54, 74, 24, ink).Faded(0.35) + Circle(0, 5, 72, ink) + Circle(0, 0, 72, ink) +
         Circle(0, 0, 68, unlocked ? "#3a2f80" : "#5878c8") + Circle(0, 0, r + 2, ink) +
         view.ClippedTo(CirclePath(0, 0, r));
}

std::vector<PictureGroup> StagePictures() {
  const std::pair<const char*, Stage (*)()> stages[] = {
      {"Farmland", Farmland}, {"CityGates", CityGates},   {"MarketPlace", MarketPlace}, {"Tavern", Tavern},
      {"Suburbia", Suburbia}, {"University", University}, {"Broadway", Broadway},       {"Stadium", Stadium},
      {"ArmyBase", ArmyBase}, {"Parliament", Parliament}, {"SecretBase", SecretBase},   {"Palace", Palace}};
  std::vector<PictureGroup> groups;
  PictureGroup small{.name = "stages", .pixelsPerUnit = 0.5};  // small pictures for lists and cards
  PictureGroup round{.name = "stages/round", .pixelsPerUnit = 2};
  for (auto [name, draw] : stages) {
    // 1.2 pixels per unit is the maximum that fits on a page, and enough for soft shapes.
    const std::string path = std::string("Stages/") + name;
    PictureGroup group{.name = "stages/" + std::string(name), .pixelsPerUnit = 1.2};
    group.pictures.push_back(
        {path, {Stage::left, Stage::top, Stage::width, Stage::height}, [=] { return draw().drawing; }});
    // The upper and lower edge of each row of spectators, with room for them to jump.
    constexpr double tops[] = {580, 606, 700}, bottoms[] = {670, 790, 850};
    for (int row = 0; row < Stage::rows; row++)
      group.pictures.push_back({path + "Crowd" + std::to_string(row + 1),
                                {Stage::left, tops[row], Stage::width, bottoms[row] - tops[row]},
                                [=] { return draw().crowd[row]; }});
    groups.push_back(group);
    small.pictures.push_back({path + "Small", {0, 0, 1280, 720}, [=] { return draw().WithCrowd(); }});
    for (auto [look, unlocked] : {std::pair{"Round", true}, {"Locked", false}})
      round.pictures.push_back({path + look, Frame::Around(76, 80), [=] { return RoundView(draw(), unlocked); }});
  }
  groups.push_back(small);
  groups.push_back(round);
  return groups;
}
