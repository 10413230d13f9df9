#include "tools/pictures/battle.h"

#include "tools/pictures/pictures.h"

namespace {
Drawing Marks(const BoardLook& look, const std::string& track, double width) {
  constexpr double dashes[][2] = {{0.1, 9.5}, {8, 10}, {0.1, 15}, {12, 8}};
  auto [dash, gap] = dashes[look.marks];
  return Line(track, look.light, look.marks == BoardLook::Beads ? width * 1.6 : width).Dashed(dash, gap);
}
}  // namespace

Drawing Board(const BoardLook& look) {
  Drawing shadow, tracks;
  Tone floor = Mix("#1a2a6c", look.deep, 0.62), groove = Mix("#2c4796", Mix(look.rim, look.deep, 0.5), 0.5);
  for (const Ring& ring : rings) {
    std::string track = ring.Track();
    shadow += Line(track, ink, 76).Faded(0.42);
    tracks += Line(track, look.rim, 70).Faded(0.9) + Line(track, floor, 64);
    if (look.gilded) tracks += Line(track, look.light, 58).Faded(0.6) + Line(track, floor, 55);
    tracks += Line(track, groove, 44).Faded(0.55) + Marks(look, track, 2.8).Faded(0.55);
  }
  return shadow + tracks;
}

Drawing ClassicBoard(const BoardLook& look) {
  const Paint brass = Linear(0, -300, 0, 300, {{0, "#fff3c4"}, {0.45, "#ffc94a"}, {1, "#b5601f"}});
  Tone floor = Mix("#2b1c66", look.deep, 0.5), groove = Mix("#3a3a96", Mix(look.rim, look.deep, 0.5), 0.36);
  Drawing shadow, tracks;
  for (const Ring& ring : rings) {
    std::string track = ring.Track();
    shadow += Line(track, ink, 77).Faded(0.55);
    tracks +=
        Line(track, brass, 71) + Line(track, ink, 65) + Line(track, floor, 61) + Line(track, groove, 42).Faded(0.55);
  }
  // The bridge covers the places at the back of all three rings, where pops spread from ring to ring.
  constexpr double left = rings[2].radius - 33, width = rings[0].radius - rings[2].radius + 66;
  return shadow + tracks + Rect(left - 3, -38, width + 6, 76, 36, ink) + Rect(left, -35, width, 70, 33, brass) +
         Rect(left + 5, -30, width - 10, 60, 29, floor, ink, 3);
}

Drawing SmallBoard(const BoardLook& look) {
  Drawing board;
  for (double r : {46., 32., 18.}) {
    std::string track = Arc(0, 0, r, -54.5, 234.5);
    board +=
        Line(track, ink, 13.6) + Line(track, look.rim, 10.6) + Line(track, look.deep, 7.4) + Marks(look, track, 2.8);
  }
  return board + Circle(0, 0, 8, look.rim, ink, 3);
}

Drawing Whirlpool() {
  constexpr double r = 95;
  Paint depth = BoxRadial(0.5, 0.5, 0.5, {{0, "#0b1f5c"}, {0.45, "#15509a"}, {0.85, "#2fa3d6"}, {1, "#7fe6ff"}});
  Drawing arms = Each(4, [](int k) {
    Points line;
    for (int i = 0; i <= 8; i++)
      line.push_back(PointOnCircle(0, 0, r * (1.1 - i / 8. * 0.94), 90 * k + i / 8. * 235 + 90));
    return Path(Tentacle(line, r * 0.15, 1.5, {.steps = 14}), "#c9f8ff").Faded(k % 2 ? 0.55 : 0.32);
  });
  return Circle(0, 0, r + 5, ink).Faded(0.5) + Circle(0, 0, r, depth) + arms.ClippedTo(CirclePath(0, 0, r)) +
         Circle(0, 0, r - 2, "none", "#e4fdff", 3).Faded(0.7);
}

namespace {
struct BaseColours {
  Tone top, face, deep, rim, gem, dark;  // `dark` is the colour of a gem that is off
};

BaseColours Colours(Clan clan, BaseState state) {
  if (state == BaseState::StunBreaker) return {"#fff6c0", "#ffd23f", "#e2571e", white, "#7fe9ff", "#a8501a"};
  if (state == BaseState::Ink) return {"#8f78e6", "#4a2fa0", "#1b0f45", "#d6c8ff", "#b89cff", "#2b1766"};
  constexpr BaseColours active[] = {{"#ffe0b0", "#ff9d6b", "#b0264f", "#fff6a8", "#ffd23f", "#8f2a4a"},
                                    {"#d3f2ff", "#57b6ff", "#3a2fa8", "#fff6a8", "#c9ecff", "#2c2f90"},
                                    {"#d8fff0", "#4fd8b8", "#14607a", "#fff6a8", "#ffb0d8", "#125a6c"},
                                    {"#f0f6ff", "#a8bcd8", "#42507e", "#fff6a8", "#ff7a80", "#36426c"}};
  BaseColours c = active[int(clan)];
  if (state == BaseState::Active) return c;
  auto asleep = [](Tone tone) { return Mix(Mix(tone, "#7f8ab8", 0.62), ink, 0.3); };
  return {asleep(c.top), asleep(c.face), asleep(c.deep), asleep(c.top), asleep(c.dark), asleep(c.dark)};
}
}  // namespace

Drawing Base(Clan clan, BaseState state, int gems) {
  BaseColours c = Colours(clan, state);
  Paint body = VerticalGradient({c.face, c.deep}), top = VerticalGradient({c.top, Mix(c.top, c.face, 0.6)});
  Drawing base, plate;
  std::string rim;
  auto gem = [&](int i) { return Paint(i < gems ? c.gem : c.dark); };
  constexpr double places[] = {-48, -17, 17, 48};  // x positions of the gems
  switch (clan) {
    case Clan::Squid:  // a pointed base
      base = Path("M-72 2L-60 24L-30 20L-22 32L0 26L22 32L30 20L60 24L72 2Z", body, ink, 4.6);
      for (int i = 0; i < 4; i++) {
        double x = places[i] * 0.94, y = i % 3 ? 17.5 : 15;
        base += Path(SvgText("M", x, y - 8, "l8 8l-8 8l-8 -8Z"), gem(i), ink, 2.6);
      }
      plate = Path("M-72 2L-44 -10L44 -10L72 2L44 13L-44 13Z", top, ink, 4.6);
      rim = "M-62 2L-40 -6L40 -6L62 2L40 9L-40 9Z";
      break;
    case Clan::Octopus:  // a round base
      base = Path("M-74 2C-72 22 -50 34 0 34C50 34 72 22 74 2Z", body, ink, 4.6);
      for (int i = 0; i < 4; i++)
        base += Circle(places[i] * 0.94, i % 3 ? 24 : 18, 5.6, "none", ink, 6) +
                Circle(places[i] * 0.94, i % 3 ? 24 : 18, 5.6, "none", gem(i), 3);
      plate = Ellipse(0, 1, 74, 12.5, top, ink, 4.6);
      rim = "M-62 1a62 8 0 1 0 124 0a62 8 0 1 0 -124 0Z";
      break;
    case Clan::Mermaid:  // a scallop shell
      base =
          Path(
              "M-74 2C-72 16 -62 24 -50 22C-44 31 -30 32 -24 27C-16 36 16 36 24 27C30 32 44 31 50 22C62 24 72 16 74 2Z",
              body, ink, 4.6) +
          Line("M-52 10L-44 20M-26 13L-22 26M26 13L22 26M52 10L44 20", c.deep, 3);
      for (int i = 0; i < 4; i++)
        base += Circle(places[i] * (i % 3 ? 0.62 : 0.82), i % 3 ? 23 : 17, 4.6, gem(i), ink, 2.4);
      plate = Ellipse(0, 1, 74, 12.5, top, ink, 4.6);
      rim = "M-62 1a62 8 0 1 0 124 0a62 8 0 1 0 -124 0Z";
      break;
    case Clan::Shark:  // a jaw with teeth
      base = Path("M-74 2L-62 22L62 22L74 2Z", body, ink, 4.6) +
             Path("M-62 22l8 13l9 -13l9 14l9 -14l9 15l9 -15l9 15l9 -15l9 15l9 -15l9 14l9 -14l9 13l8 -13Z", white, ink,
                  3.4);
      for (int i = 0; i < 4; i++) base += Rect(places[i] - 7, 13.5, 14, 7, 3, gem(i), ink, 2.4);
      plate = Path("M-74 2L-50 -10L50 -10L74 2L50 13L-50 13Z", top, ink, 4.6);
      rim = "M-64 2L-46 -6L46 -6L64 2L46 9L-46 9Z";
      break;
  }
  Drawing drips;
  if (state == BaseState::Ink)
    for (auto [x, length, width] :
         {std::tuple{-44., 20., 9.}, {-30., 10., 7.}, {6., 24., 10.}, {20., 12., 7.}, {40., 18., 8.}})
      drips +=
          Line(SvgText("M", x, 6, "v", length), "#150c33", width) + Circle(x - width * 0.2, 6 + length, 1.6, "#8f78e6");
  return base + plate + Line(rim, c.rim, 3.4).Faded(0.9) + drips;
}

namespace {
Drawing Drain() {  // the drain into which players throw bubbles away
  Paint hole = BoxRadial(0.5, 0.5, 0.5, {{0, "#050a26"}, {0.6, "#0e2052"}, {1, "#2a6fae"}});
  Paint steel = BoxLinear(0, 0, 1, 1, {{0, "#dfe9ff"}, {0.5, "#8ea2d8"}, {1, "#55629f"}});
  Drawing rivets = Each(6, [](int i) {
    Vec2 at = PointOnCircle(0, 0, 31.5, 60 * i);
    return Circle(at.x, at.y, 3, "#f2f6ff", ink, 2);
  });
  return Circle(0, 4, 42, ink).Faded(0.3) + Circle(0, 0, 40, ink) + Circle(0, 0, 36.6, steel) + rivets +
         Circle(0, 0, 26, hole, ink, 3.6) +
         Line("M-19 6A20 20 0 0 1 4 -19.5M19 -6A20 20 0 0 1 -4 19.5", "#7fe6ff", 3).Faded(0.75) +
         Line("M-9 0L10 0M-4 -5L-4 5M1 -5L1 5M10 0L15 -5L15 5Z", "#f2f6ff", 3) + Circle(-11, 0, 4, "#f2f6ff");
}
Drawing Plug() {  // covers the whirlpool of an empty ring; dark, so that it doesn't look like a bubble
  return Circle(0, 4, 96, ink).Faded(0.3) + Circle(0, 0, 96, ink) +
         Circle(0, 0, 91, VerticalGradient({"#56617c", "#2b3350"})) + Circle(0, 0, 70, "#1b2138", ink, 5) +
         Circle(0, 3, 66, VerticalGradient({"#46506c", "#2a3149"})) +
         Line("M-78 -28C-72 -52 -50 -72 -26 -80", white, 8).Faded(0.25) +
         Line("M-30 -30L30 30M30 -30L-30 30", ink, 22) + Line("M-30 -30L30 30M30 -30L-30 30", "#8d99b8", 11);
}
Drawing Gate(const BoardLook& look) {  // marks where a bubble enters a ring; points to the right
  return Line("M-5 -10L5 0L-5 10", ink, 10) + Line("M-5 -10L5 0L-5 10", look.light, 5);
}
Drawing Aim() { return Line("M-6 -7L5 0L-6 7", ink, 8.5) + Line("M-6 -7L5 0L-6 7", white, 4.4); }
Drawing LockOn() { return Circle(0, 0, 39, "none", ink, 7) + Circle(0, 0, 39, "none", white, 3.6).Dashed(15.4, 9.1); }

}  // namespace

PictureGroup BattlePictures() {
  PictureGroup group{.name = "battle", .gameUnit = worldUnit};
  auto add = [&](const std::string& name, Frame frame, Drawing drawing) {
    group.pictures.push_back({"Battle/" + name, frame, [drawing] { return drawing; }});
  };
  constexpr Frame baseFrame{-80, -16, 160, 56};
  for (int i = 0; i < 4; i++) {
    std::string name = std::string("Base") + clanNames[i];
    Clan clan = Clan(i);
    add(name + "Inactive", baseFrame, Base(clan, BaseState::Inactive, 0));
    for (int speed = 1; speed <= 4; speed++)
      add(name + std::to_string(speed), baseFrame, Base(clan, BaseState::Active, speed));
    add(name + "StunBreaker", baseFrame, Base(clan, BaseState::StunBreaker));
    add(name + "Ink", baseFrame, Base(clan, BaseState::Ink));
  }
  add("Whirlpool", Frame::Around(101, 101), Whirlpool());
  add("WhirlpoolPlug", Frame::Around(101, 101), Plug());
  add("Drain", Frame::Around(43, 46), Drain());
  add("GateSquid", Frame::Around(14, 17), Gate(squidBoard));
  add("GateOctopus", Frame::Around(14, 17), Gate(octopusBoard));
  add("GateMermaid", Frame::Around(14, 17), Gate(mermaidBoard));
  add("GateShark", Frame::Around(14, 17), Gate(sharkBoard));
  add("AimArrow", Frame::Around(12, 13), Aim());
  add("Sling", Frame::Around(10, 6), Rect(-10, -5, 20, 10, 0, "#7a3b52") + Rect(-10, -2.6, 20, 5.2, 0, "#ffc9a0"));
  add("LaneDot", Frame::Around(4, 4), Circle(0, 0, 2.5, "#f4ffff"));
  add("LockOn", Frame::Around(44, 44), LockOn());
  return group;
}
