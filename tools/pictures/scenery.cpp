#include "tools/pictures/scenery.h"

#include <random>

Drawing Soft(const std::string& path, const Paint& fill) { return Path(path, fill, fill, 5); }

Drawing Tower(bool squid, double x, double w, double h, double foot, const Paint& fill, int windows) {
  double top = foot - h;
  auto at = [&](double across, double y) { return Vec2{float(x + w * across), float(y)}; };
  std::string path;
  if (squid)
    path = SvgText("M", at(-0.42, foot), "L", at(-0.3, top + h * 0.36), "L", at(-0.74, top + h * 0.44), "L",
                   at(-0.2, top + h * 0.15), "Q", at(-0.08, top + h * 0.04), at(0, top), "Q", at(0.08, top + h * 0.04),
                   at(0.2, top + h * 0.15), "L", at(0.74, top + h * 0.44), "L", at(0.3, top + h * 0.36), "L",
                   at(0.42, foot), "Z");
  else
    path = SvgText("M", at(-0.34, foot), "C", at(-0.74, foot - h * 0.2), at(-0.64, top + h * 0.34),
                   at(-0.24, top + h * 0.2), "L", at(-0.34, top + h * 0.07), "C", at(-0.3, top), at(0.3, top),
                   at(0.34, top + h * 0.07), "L", at(0.24, top + h * 0.2), "C", at(0.64, top + h * 0.34),
                   at(0.74, foot - h * 0.2), at(0.34, foot), "Z");
  return Path(path, fill, fill, 6) + Each(windows, [&](int i) {
           double y = top + h * (0.41 + i * 0.14), px = x + w * (i % 2 ? -0.14 : 0.12);
           return (squid ? Path(SvgText("M", px, y - 7, "l4 7l-4 7l-4 -7Z"), "#ffd98a") : Circle(px, y, 4.6, "#ffd98a"))
               .Faded(0.85);
         });
}

Drawing Window(double x, double foot, double w, double h, Tone tone, double opacity) {
  return Rect(x - w / 2, foot - h, w, h, w / 2, tone).Faded(opacity);
}

Drawing ClanMark(bool squid, double x, double y, double r, Tone tone) {
  if (!squid) return Circle(x, y, r * 0.8, "none", tone, r * 0.45);
  return Path(SvgText("M", x, y - r * 1.25, "l", r, r * 1.25, "l", -r, r * 1.25, "l", -r, -r * 1.25, "Z"), tone);
}

Drawing Flag(bool squid, double x, double y, double height, Tone tone, double s) {
  std::string cloth = squid ? SvgText("M", x, y - height, "l", 40 * s, 9 * s, "l", -40 * s, 11 * s, "Z")
                            : SvgText("M", x, y - height, "c", 14 * s, -6 * s, 26 * s, 8 * s, 38 * s, 0, "v", 18 * s,
                                      "c", -12 * s, 8 * s, -24 * s, -6 * s, -38 * s, 0, "Z");
  return Line(SvgText("M", x, y, "V", y - height), Mix(tone, "#241a66", 0.45), 4) + Path(cloth, tone);
}

Drawing Lamp(double x, double y, double r, Tone tone) {
  return Circle(x, y, r, BoxRadial(0.5, 0.5, 0.5, {{0, tone, 1}, {0.3, tone, 0.55}, {1, tone, 0}}));
}

Drawing Statue(bool squid, double size, Tone stone, Tone line) {
  std::vector<std::string> limbs;
  std::string head;
  if (squid) {
    head =
        "M-34 -76C-58 -84 -66 -112 -58 -142C-50 -170 -36 -192 -18 -213C-12 -220 -3 -219 2 -211C16 -190 42 -170 53 -140"
        "C63 -112 58 -84 34 -76C16 -69 -16 -69 -34 -76Z";
    limbs = {"M-17 -198C-38 -202 -70 -199 -97 -183C-105 -176 -105 -166 -97 -161C-82 -152 -68 -138 -56 -114Z",
             "M10 -196C30 -200 56 -197 80 -182C88 -175 88 -165 80 -160C69 -152 61 -138 53 -114Z"};
    for (double x : {-50., -28., 0., 28., 50.})
      limbs.push_back(Tentacle({{0, -78}, {float(x * 0.75), -40}, {float(x), -2}}, 26, 6));
  } else {
    head =
        "M-40 -76C-76 -80 -102 -108 -100 -142C-97 -184 -54 -209 -8 -207C38 -205 70 -180 78 -146C84 -116 68 -82 38 -76"
        "C16 -70 -18 -70 -40 -76Z";
    for (double x : {-70., -36., 0., 36., 70.})
      limbs.push_back(Tentacle({{0, -78}, {float(x * 0.7), -40}, {float(x), -8}}, 32, 14));
  }
  limbs.push_back(Tentacle({{30, -66}, {78, -74}, {96, -128}}, 20, 15, {.steps = 8}));
  Drawing statue;
  for (const std::string& limb : limbs) statue += Path(limb, line, line, 5);
  for (const std::string& limb : limbs) statue += Path(limb, stone);
  double y = squid ? -114 : -124, shift = squid ? 0 : 10;
  return (statue + Path(head, stone, line, 4) +
          Line(SvgText("M", shift - 22, y, "q13 13 26 0M", shift + 18, y, "q13 13 26 0"), line, 6) +
          Line(SvgText("M", shift + 4, y + 28, "q10 7 20 0"), line, 5))
      .Scaled(size, size)
      .Faded(0.8);
}

Drawing Spectator(bool squid, Tone tone, bool cheers) {
  Tone edge = Mix(tone, "#241a66", 0.55);
  const char* body =
      squid ? "M-13 16C-22 8 -20 -8 -16 -14C-19 -20 -26 -22 -33 -28C-24 -36 -12 -36 -6 -40C-3 -46 3 -46 6 -40"
              "C12 -36 24 -36 33 -28C26 -22 19 -20 16 -14C20 -8 22 8 13 16Z"
            : "M-18 14C-30 -6 -25 -34 0 -34C25 -34 30 -6 18 14Z";
  const char* arms = "M-17 6C-28 2 -32 -14 -28 -28M17 6C28 2 32 -14 28 -28";
  return (cheers ? Line(arms, edge, 13) : Drawing()) + Path(body, tone, edge, 5) +
         (cheers ? Line(arms, tone, 8) : Drawing()) +
         (Ellipse(-7, -8, 4, 5, "#dff4ff") + Ellipse(7, -8, 4, 5, "#dff4ff")) + Circle(-7, -8, 2.2, edge) +
         Circle(7, -8, 2.2, edge) + Line("M-4 2Q0 7 4 2", edge, 2.6);
}

Drawing Coral(Tone tone) {
  struct Branch {
    Points line;
    double start, end;
  };
  const Branch branches[] = {{{{0, 0}, {-4, -40}, {2, -84}}, 17, 9},
                             {{{-2, -28}, {-26, -48}, {-34, -78}}, 12, 7},
                             {{{0, -40}, {22, -56}, {30, -92}}, 12, 7},
                             {{{-24, -46}, {-44, -52}, {-54, -70}}, 8, 6},
                             {{{20, -56}, {42, -62}, {50, -80}}, 8, 6}};
  Drawing edges, fills, tips;
  for (const Branch& b : branches) {
    std::string path = Tentacle(b.line, b.start, b.end, {.steps = 5});
    edges += Path(path, ink, ink, 7), fills += Path(path, tone);
    tips += Circle(b.line.back().x, b.line.back().y - 1, 2.4, Light(tone, 0.6));
  }
  return edges + fills + tips;
}

static Drawing TwoEyes(double left, double right, double y) {
  return Each(2, [=](int i) {
    double x = i ? right : left;
    return Circle(x, y, 5, white) + Circle(x + 1, y, 2.8, ink);
  });
}

Drawing Fish(Tone tone) {
  const char* body = "M34 2C24 -20 -8 -22 -22 -4L-42 -18C-47 -6 -47 8 -42 19L-22 7C-8 24 24 22 34 2Z";
  return Path(body, ink, ink, 7) + Path(body, VerticalGradient({Light(tone, 0.35), tone})) +
         Path("M-4 2C-16 2 -16 14 -8 16C0 15 6 10 4 3Z", Light(tone, 0.55)) + TwoEyes(12, 12, -4) +
         Line("M22 8Q26 9 28 5", ink, 2.6);
}

Drawing Jellyfish(Tone tone) {
  const char* bell = "M-32 6C-36 -44 36 -44 32 6C24 -2 18 12 10 4C4 12 -4 12 -10 4C-18 12 -24 -2 -32 6Z";
  Drawing edges, fills;
  for (double x : {-18., 0., 18.}) {
    const std::string limb =
        Tentacle({{float(x), 2}, {float(x + 7), 22}, {float(x - 5), 42}, {float(x + 3), 58}}, 8, 4);
    edges += Path(limb, ink, ink, 6), fills += Path(limb, Light(tone, 0.25));
  }
  return edges + fills + Path(bell, ink, ink, 7) + Path(bell, VerticalGradient({Light(tone, 0.5), tone})) +
         TwoEyes(-10, 10, -14) + Line("M-4 -6Q0 -3 4 -6", ink, 2.6);
}

Drawing Starfish(Tone tone) {
  const std::string arms = Star(0, 0, 24, 5, 0.52);
  return Path(arms, ink, ink, 17) + Path(arms, tone, tone, 10) + Path(arms, Light(tone, 0.2)) + TwoEyes(-6, 6, -4) +
         Line("M-4 5Q0 9 4 5", ink, 2.6);
}

Drawing Kelp(double x, double foot, double height, const Paint& fill, double lean) {
  Points stalk;
  for (int i = 0; i < 6; i++)
    stalk.push_back({float(x + lean * i / 5 + (i % 2 ? 9 : -9)), float(foot - height * i / 5)});
  Drawing kelp = Path(Tentacle(stalk, 12, 4, {.steps = 10}), fill);
  for (int i = 1; i < 6; i++) {
    auto at = [&](double across, double up) {
      return stalk[size_t(i)] + Vec2{float(i % 2 ? across : -across), float(up)};
    };
    kelp += Path(
        SvgText("M", at(0, 10), "C", at(16, 8), at(36, -4), at(42, -22), "C", at(24, -22), at(6, -14), at(0, -4), "Z"),
        fill);
  }
  return kelp;
}

Drawing AirBubbles(double left, double top, double width, double height, int count, Tone tone, unsigned seed) {
  std::minstd_rand random(seed + 1);
  auto any = [&](double from, double size) { return from + size * double(random() % 10000) / 10000; };
  return Each(count, [&](int) {
    return Circle(any(left, width), any(top, height), any(2, 4.5), "none", tone, 1.8).Faded(0.34);
  });
}
