#include "tools/characters/effects.h"

#include "tools/pictures/effects.h"

namespace {

Drawing Drop(double x, double y, double size, double turn) {
  return Path("M0 -11C4 -4 8 0 8 5A8 8 0 0 1 -8 5C-8 0 -4 -4 0 -11Z", "#7fe9ff", ink, 3.2).At(x, y, turn, size);
}
Drawing Arrow(const std::string& path, double width, double opacity) { return Line(path, white, width).Faded(opacity); }

// The trail of an arm that swings from above the head to the front.
Drawing Swish(int frame) {
  constexpr double from[] = {-30, 6, 44}, to[] = {62, 84, 92}, width[] = {15, 11, 5};
  Drawing swish;
  for (int i = 0; i < 3; i++)
    swish +=
        Arrow(Arc(16, -96, 128 - 17 * i, from[frame] + 8 * i, to[frame] - 6 * i), width[frame] - 3 * i, 0.85 - 0.2 * i);
  return swish;
}

Drawing Sweat(int frame) {
  double out = frame * 9, fade = frame == 3 ? 0.5 : 1;
  return (Drop(-78 - out, -150 - out * 0.7 + frame * frame * 3, 0.95, -28) +
          Drop(88 + out, -142 - out * 0.7 + frame * frame * 3, 1.05, 30) + Drop(52 + out, -216 - out, 0.7, 18))
      .Faded(fade);
}

Drawing Question(int frame) {
  constexpr double sizes[] = {0.5, 1.25, 1}, turns[] = {-20, 10, 0};
  const char* path = "M-15 -22C-15 -42 17 -42 16 -21C16 -8 0 -9 0 5";
  Drawing mark = Line(path, ink, 21) + Circle(0, 23, 11.5, ink) + Line(path, "#ffe34d", 11) +
                 Circle(0, 23, 6.6, "#ffe34d") + Line("M-15 -25C-13 -33 -7 -36 -2 -36", "#fff6b0", 4);
  return mark.At(104, -200, turns[frame], sizes[frame]);
}

Drawing Gather(int frame) {
  double radius = 158 - frame * 9;
  Drawing motes = Each(8, [&](int i) {
    Vec2 at = PointOnCircle(0, -104, radius + 16, i * 45 + frame * 14);
    return Circle(at.x, at.y, 5.5, "#d6fcff", ink, 2.6);
  });
  return Circle(0, -104, radius - 34, "none", "#d6fcff", 3.5 + frame).Dashed(22, 16, frame * -12) + motes;
}

Drawing Shield(int frame) {
  constexpr double sizes[] = {0.82, 1.06, 1, 0.985, 1, 0.985, 1.1};
  double shift = frame * 9;
  if (frame == 6)  // the bubble bursts
    return Each(10, [&](int i) {
      std::string path = SvgText("M", PointOnCircle(0, -108, 122, i * 36), "L", PointOnCircle(0, -108, 146, i * 36));
      return Line(path, ink, 11) + Line(path, "#c9fbff", 5.4);
    });
  Drawing shield = Circle(0, 0, 122, BoxRadial(0.5, 0.5, 0.5, {{0.5, "#9ff6ff", 0.05}, {1, "#7fe9ff", 0.42}})) +
                   Circle(0, 0, 122, "none", ink, 8) + Circle(0, 0, 122, "none", "#c9fbff", 4.6) +
                   Line(Arc(0, 0, 104, 276 + shift * 0.6, 318 + shift * 0.6), white, 8).Faded(0.85) +
                   Line(Arc(0, 0, 104, 128 + shift, 148 + shift), white, 5).Faded(0.6);
  return shield.At(0, -108, 0, sizes[frame]);
}

Drawing Hit(int frame) {
  constexpr double sizes[] = {1.5, 2.1, 1.7};
  if (frame == 3)
    return Each(7, [](int i) {
      std::string path = SvgText("M", PointOnCircle(84, -112, 42, i * 51), "L", PointOnCircle(84, -112, 58, i * 51));
      return Line(path, ink, 10) + Line(path, "#fff6a8", 4.6);
    });
  return (Burst(27, "#fff6a8", 9, 2) + Burst(15, "#ff6a5e", 8, 1)).At(84, -112, frame * 12, sizes[frame]);
}

// Four stars that circle around the head. The animation repeats after half a turn.
Drawing Stars(int frame) {
  Drawing behind, before;
  for (int i = 0; i < 4; i++) {
    double turn = Radians(frame * 30 + i * 90), near = std::sin(turn);
    Drawing star = Path(Star(0, 0, 16), i % 2 ? "#ffe34d" : "#ff9fd0", ink, 3.6)
                       .At(4 + std::cos(turn) * 104, -214 + near * 22, frame * 24, 1 + 0.25 * near);
    (near < 0 ? behind : before) += star;
  }
  return behind + before;
}

// Confetti that falls, sways, and starts again from above.
Drawing Confetti(int frame) {
  constexpr Tone tones[] = {"#ffe34d", "#7ff0a0", "#ff7ac0", "#7fe9ff", "#ff8a5c"};
  return Each(22, [&](int i) {
    double side = i % 2 ? 1 : -1, fall = std::fmod(i * 0.377 + frame / 9., 1);
    double x = side * (52 + i * 37 % 88) + 9 * std::sin(fall * 9 + i), y = -290 + 290 * fall;
    double size = std::min({1., fall * 6, (1 - fall) * 6});
    return Rect(-5, -8, 10, 16, 2.5, tones[i % 5], ink, 2.8).At(x, y, i * 47 + frame * 40, size * 0.95);
  });
}

}  // namespace

const std::vector<FighterEffect>& FighterEffects() {
  static const std::vector<FighterEffect> effects = {
      {"Swish", 3, 0.06, 1, Swish},  {"Sweat", 4, 0.1, 2, Sweat},          {"Question", 3, 0.07, 1, Question},
      {"Gather", 5, 0.1, 1, Gather}, {"Shield", 7, 0.12, 1, Shield},       {"Hit", 4, 0.06, 1, Hit},
      {"Stars", 6, 0.09, 2, Stars},  {"Confetti", 9, 0.0955, 1, Confetti},
  };
  return effects;
}

const FighterEffect& FighterEffectCalled(const std::string& name) {
  auto found = std::ranges::find(FighterEffects(), name, &FighterEffect::name);
  if (found == FighterEffects().end()) throw std::out_of_range("There is no effect " + name);
  return *found;
}
