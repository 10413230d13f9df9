#include "tools/story/props.h"

#include "tools/characters/wardrobe.h"
#include "tools/pictures/effects.h"

Drawing Soap() {
  return Rect(-34, -20, 68, 42, 15, "#ff9fc4", ink, 4.4) + Rect(-31, -17, 62, 28, 12, "#ffd9e8") +
         Path("M-6 7L6 7L7 2C14 0 17 -5 15 -9C11 -14 6 -15 0 -15C-6 -15 -11 -14 -15 -9C-17 -5 -14 0 -7 2Z", "#ff9fc4") +
         Line("M-24 -11h14", white, 4);
}

Drawing Crate(bool full) {
  constexpr Tone wood = "#e0a05c", dark = "#a8643c";
  Drawing crate = OutlinedShape("M-70 -66L70 -66L60 -48L-60 -48Z", "#5a2f4a");
  if (full) crate += Soap().At(-26, -66, -8, 0.8) + Soap().At(28, -68, 6, 0.8);
  crate += OutlinedShape("M-70 -66L-60 -48L60 -48L70 -66L66 0L-66 0Z", wood) +
           Line("M-66 -30L66 -30M-64 -13L64 -13", dark, 3.4);
  for (int x : {-56, 56})
    for (int y : {-39, -21, -6}) crate += Circle(x, y, 2.6, dark);
  return crate + Rect(-30, -43, 60, 36, 7, "#fffaf0", ink, 3.4) + Soap().At(0, -25, 0, 0.56);
}

Drawing Footprint(int number) {
  Drawing print = Ellipse(0, 0, 17, 10, white, ink, 3) + Circle(15, -8, 5.5, "#eafcff", ink, 2.6) +
                  Circle(-13, -9, 4, "#eafcff", ink, 2.4) + Line("M-8 -3Q-3 -6 3 -5", "#9fe6f5", 3);
  print = print.Turned(number % 3 * 6 - 6);
  if (number) print += Text(0, -17, std::to_string(number), {.size = 25, .fill = "#ffe34d", .edgeWidth = 6});
  return print;
}

Drawing GoldenRing(double r, bool onBase) {
  Paint gold = BoxLinear(0, 0, 1, 1, {{0, "#fff3b8"}, {0.45, "#ffc93c"}, {1, "#d9791c"}});
  Drawing ring;
  if (!onBase)
    ring +=
        OutlinedLine(SvgText("M0", r + 4, "V", r * 2.1), "#e8a02c", 10, 9) +
        Circle(0, 0, r,
               BoxLinear(0, 0, 1, 1,
                         {{0, "#ff9fd0", 0.5}, {0.35, "#fff6a8", 0.4}, {0.65, "#8ff2ff", 0.5}, {1, "#b79cff", 0.5}})) +
        Line(Arc(0, 0, r * 0.7, -74, -8), white, 5).Faded(0.8);
  ring += Circle(0, 0, r, "none", ink, 21) + Circle(0, 0, r, "none", gold, 12.5);
  return ring + Each(6, [&](int i) {
           Vec2 at = PointOnCircle(0, 0, r, i * 60);
           Tone gem = i % 2 ? "#ff6a7c" : "#5cc4ff";
           return (i % 2 ? Path("M0 -6.5L5 0L0 6.5L-5 0Z", gem, ink, 2.4) : Circle(0, 0, 4.4, gem, ink, 2.4))
               .At(at.x, at.y);
         });
}

Drawing Plan() {
  constexpr Tone pen = "#3a57c0";
  Drawing plan = Path("M-150 -106C-90 -114 60 -98 150 -108L146 104C60 112 -70 98 -148 108Z", "#fff6dc", ink, 5) +
                 Path("M150 -108C136 -96 132 -84 134 -74C140 -82 146 -86 149 -86Z", "#e8cf9c", ink, 3.4);
  for (int y = -80; y < 100; y += 26) plan += Line(SvgText("M-138", y, "h276"), "#e6d6ac", 2);
  plan += Circle(0, -26, 62, "#dff0ff", pen, 6) + Line("M-46 -50A52 52 0 0 1 -20 -74", pen, 5);
  plan += Line(
              "M-21 -22C-24 -50 24 -50 21 -22M-20 -20C-30 -8 -34 -2 -38 -4M-12 -16C-18 0 -22 6 -26 8M-4 -15C-5 2 -8 8 "
              "-10 14M5 -15C6 2 8 8 11 14M13 -16C18 0 22 6 26 8M21 -20C30 -8 34 -2 38 -4",
              pen, 4.6) +
          Line("M-13 -45L-16 -62L-6 -54L0 -66L6 -54L16 -62L13 -45", pen, 4.4);
  plan += Circle(-8, -30, 2.8, pen) + Circle(8, -30, 2.8, pen) + Line("M-6 -23Q0 -18 6 -23", pen, 3.6);
  return plan + Line("M-128 92L-104 52L-80 92L-56 48L-32 92L-8 52L16 92L40 46L64 92L90 54L114 92", pen, 6) +
         Line("M84 -62L84 -10M74 -22L84 -8L94 -22M-86 -10L-86 -62M-96 -50L-86 -64L-76 -50", pen, 5);
}

Drawing BubbleBack(double r) { return Circle(0, 0, r, "#bff6ff").Faded(0.2); }
Drawing BubbleFront(double r) {
  double s = r / 100;
  Paint air = BoxRadial(0.5, 0.5, 0.5,
                        {{0, "#e8ffff", 0.06}, {0.72, "#c9fbff", 0.18}, {0.9, "#ffb8e6", 0.34}, {1, "#b8f4ff", 0.6}});
  return Circle(0, 0, r, air) + Circle(0, 0, r, "none", ink, 8.5) + Circle(0, 0, r, "none", "#dcfdff", 4.6) +
         Line(Arc(0, 0, 84 * s, -78, -18), white, 9 * s + 2).Faded(0.9) + Circle(-6 * s, -84 * s, 4.6 * s + 1, white) +
         Line(Arc(0, 0, 84 * s, 106, 156), "#ffd0f0", 6 * s + 1).Faded(0.8);
}

Drawing Breath(double length) {
  return Line(SvgText("M12 -12q", length * 0.5, -7, length - 24, -2), white, 5).Faded(0.85) +
         Line(SvgText("M0 0q", length * 0.5, 0, length, 0), white, 5).Faded(0.85) +
         Line(SvgText("M12 12q", length * 0.5, 7, length - 24, 2), white, 5).Faded(0.85);
}

Drawing Keg() {
  return Ellipse(0, -36, 36, 38, "#a8644f", ink, 4.6) + Line("M-34 -52L34 -52M-34 -20L34 -20", ink, 4) +
         Circle(0, -36, 5, "#ffcf7a", ink, 3);
}

Drawing Soot() {
  constexpr double puffs[][3] = {{-34, 2, 20}, {-12, -14, 25}, {18, -12, 22}, {38, 4, 17}, {2, 8, 24}};
  Drawing edge, cloud;
  for (auto [x, y, r] : puffs) edge += Circle(x, y, r + 4, ink), cloud += Circle(x, y, r, "#5b4b96");
  return edge + cloud + Line("M-24 -18Q-14 -30 0 -28", "#a898e0", 5);
}

static Drawing KingAtHome(double x, Tone dark) {
  return Path(SvgText("M", x - 18, "246C", x - 44, 230, x - 36, 184, x, "184C", x + 36, 184, x + 44, 230, x + 18,
                      "246Z"),
              dark) +
         Path(SvgText("M", x - 15, "190l-4 -22l11 9l8 -15l8 15l11 -9l-4 22Z"), dark);
}
static Drawing ScientistAtHome(double x, Tone dark) {
  return Path(SvgText("M", x - 14, "246L", x - 20, "214L", x - 38, "196L", x, "166L", x + 38, "196L", x + 20, "214L",
                      x + 14, "246Z"),
              dark) +
         Circle(x - 10, 200, 9, dark, "#fff0b0", 3) + Circle(x + 10, 200, 9, dark, "#fff0b0", 3);
}

Stage Stairs(StairsLook look) {
  Stage s(13);
  s.AddWater({"#3a2a86", "#7a4ab4", "#d4709c", "#f5a884", "#8a5cb0"}, {.tone = "#ffecc4", .rays = 0.12, .bright = 0.2});
  Paint far = GradientBetween("#a86ab8", "#6a50a8", 260, 600), rock = GradientBetween("#7a52b8", "#3a2c86", 200, 720);
  s += s.Repeat({118, 59, 210}, [&](double x, bool squid, int) {
    return Tower(squid, x, 80, 190 + 60 * std::sin(x * 1.7), 620, far, 2);
  });
  s += Soft(SvgText("M", Stage::left - 10, 850, "V640C260 600 360 300 470 262H810C920 300 1020 600", Stage::right + 10,
                    "640V850Z"),
            rock);
  // the palace at the top
  Paint wall = GradientBetween("#b478d8", "#7a54c0", 60, 280), deep = GradientBetween("#8f5cc8", "#6448b4", 60, 280),
        gold = GradientBetween("#ffd08a", "#e88a7a", 0, 140);
  s += Rect(452, 150, 60, 124, 4, deep) + Soft("M440 154L482 62L524 154Z", gold) + Rect(768, 150, 60, 124, 4, deep) +
       Soft("M774 154C741 116 787 97 798 67C809 97 855 116 822 154Z", gold);
  s += Path("M560 128C560 60 600 34 640 34C680 34 720 60 720 128Z",
            Radial(620, 60, 110, {{0, "#f8dcf0"}, {0.5, "#cf9cd8"}, {1, "#8f68c8"}})) +
       Path("M618 36L612 8L630 20L640 2L650 20L668 8L662 36Z", gold);
  s += Rect(506, 120, 268, 154, 6, wall) + Rect(496, 112, 288, 18, 6, gold);
  for (bool king : {true, false}) {
    const bool lit = king ? look.king : look.scientist;
    const double x = king ? 574 : 706;
    const std::string window = SvgText("M", x - 42, "246V186C", x - 42, 132, x + 42, 132, x + 42, "186V246Z");
    if (lit)
      s += Lamp(x, 190, 104, "#ffe9a0").Faded(0.75) + Path(window, "#fff0b0") +
           (king ? KingAtHome : ScientistAtHome)(x, "#4a2a6e");
    else s += Path(window, "#4a3a94").Faded(0.8);
    s += FlatEndedLine(SvgText("M", x - 48, "250h96"), gold, 12);
  }
  // steps, from top to bottom
  constexpr int steps = 64;
  const double carpet = 0.36 / look.broad;
  int step = 0;
  for (auto [at, along] :
       SampleCurve({{640, 272}, {560, 330}, {730, 404}, {540, 506}, {700, 640}, {640, 850}}, steps)) {
    double u = double(step) / steps, half = (34 + u * u * 330) * look.broad, tall = 6 + u * 20;
    auto part = [&](double share, double height, double round, Tone tone) {
      return Rect(at.x - half * share, at.y, half * 2 * share, height, round, tone);
    };
    s += part(1, tall + 16, 4 + u * 5, Mix("#8a62c4", "#5a3f9e", step++ % 2 * 0.4)) +
         part(1, tall * 0.42, 3, Mix("#e8bce4", "#9a78cc", u)) +
         part(carpet, tall + 10, 2, Mix("#e0507a", "#a8386e", u)) +
         part(carpet, tall * 0.42, 2, Mix("#ff9aa8", "#d05c88", u));
  }
  s.AddAirBubbles(14, "#fff3e0");
  return s;
}
