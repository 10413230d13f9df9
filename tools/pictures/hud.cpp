#include "tools/pictures/hud.h"

#include "tools/pictures/effects.h"
#include "tools/pictures/kit.h"
#include "tools/pictures/pictures.h"

const ClanColours& Colours(Clan clan) {
  static constexpr ClanColours colours[] = {squidColours,
                                            octopusColours,
                                            {"#d0fff0", "#4fd8b8", "#14809a", "#0d4a66"},
                                            {"#f0f6ff", "#a8bcd8", "#5a6ea8", "#2c3a68"}};
  return colours[int(clan)];
}

Drawing Switcher(const SwitcherLook& look, int pearls) {
  Drawing rim;
  auto around = [&](int count, auto draw) {
    for (int i = 0; i < count; i++) rim += draw(i).Turned(360. / count * i);
  };
  switch (look.rim) {
    case SwitcherLook::Points:
      around(8, [&](int) { return Path("M-16 -54L0 -77L16 -54Z", look.rimTone, ink, 4.6); });
      break;
    case SwitcherLook::Petals:
      around(12,
             [&](int i) { return Ellipse(0, -62, 14, 17, i % 2 ? look.rimTone : Shade(look.rimTone, 0.2), ink, 4.2); });
      break;
    case SwitcherLook::Spokes: around(8, [&](int) { return Rect(-7, -78, 14, 26, 7, look.rimTone, ink, 4.4); }); break;
    case SwitcherLook::Cogs: around(10, [&](int) { return Rect(-9, -72, 18, 20, 3, look.rimTone, ink, 4.4); }); break;
    case SwitcherLook::Scallops: around(10, [&](int) { return Circle(0, -58, 15, look.rimTone, ink, 4.4); }); break;
    default: break;
  }
  bool pearl = look.rim == SwitcherLook::Pearls;
  rim += Circle(0, 0, 62, ink) + Circle(0, 0, 58.5, pearl ? Pearl() : Paint(look.rimTone));
  if (look.rim == SwitcherLook::Buoy)
    around(4, [](int) { return FlatEndedLine(Arc(0, 0, 54.5, -20, 20), "#f4515f", 8); });
  if (look.rim == SwitcherLook::Rivets) around(12, [](int) { return Circle(0, -54.5, 2.6, white, ink, 1.8); });
  Drawing turn = Line("M-30 28A42 42 0 0 0 6 41", look.arrows, 6.5) + Path("M3 31L17 39L6 50Z", look.arrows, ink, 3) +
                 Line("M34 -24A42 42 0 0 0 22 -36", look.arrows, 6.5) +
                 Path("M27 -46L13 -40L24 -29Z", look.arrows, ink, 3);
  Drawing level;
  for (int i = 0; i < pearls; i++) {
    Vec2 at = PointOnCircle(0, 0, 57, 180 + (i - (pearls - 1) / 2.) * 17);
    level += Circle(at.x, at.y, 6.6, "#ffd23f", ink, 3) + Circle(at.x - 2, at.y - 2, 1.8, white);
  }
  return rim + Circle(0, 0, 50, VerticalGradient({look.top, look.bottom}), ink, 3.6) + turn +
         Circle(-11, -8, 35, white).Faded(0.22) + level;
}

Drawing NamePlate(double w, Clan clan) {
  const ClanColours& c = Colours(clan);
  bool pointed = clan == Clan::Squid || clan == Clan::Shark;
  std::string shape = pointed ? SvgText("M2.2 2.2H", w - 18, "L", w - 2.4, 20, "L", w - 18, 37.8, "H2.2Z")
                              : SvgText("M2.2 2.2H", w - 20, "a17.8 17.8 0 0 1 0 35.6H2.2Z");
  return Path(shape, VerticalGradient({c.main, c.deep}), ink, 4.4) +
         Line(SvgText("M7 7.4H", w - 24), white, 3).Faded(0.45);
}

namespace {
// ---- portraits, 124 wide; the meter is an arc of 300 degrees, clockwise from the lower left
constexpr double meterStart = -150, meterEnd = 150;

Drawing PortraitFrame(const ClanColours& c) {
  std::string ring = CirclePath(0, 0, 62) + CirclePath(0, 0, 43);
  return Path(ring, ink).WithAttributes("fill-rule=\"evenodd\"") +
         Circle(0, 0, 52, "none", Linear(0, -62, 0, 62, {{0, c.main}, {1, c.deep}}), 13.2) +
         Circle(0, 0, 52, "none", ink, 14.5) +
         Circle(0, 0, 60.2, "none", Linear(0, -62, 0, 62, {{0, c.main}, {1, c.deep}}), 3.2) +
         Circle(0, 0, 52, "none", "#2c2360", 10);
}
Drawing PortraitBack(const ClanColours& c) {
  return Circle(0, 0, 46, BoxRadial(0.5, 0.3, 0.8, {{0, c.light}, {0.5, c.main}, {1, c.deep}}));
}
Drawing Meter(const ClanColours& c) {
  return Line(Arc(0, 0, 52, meterStart, meterEnd), c.main, 8.6) +
         Line(Arc(0, 0, 54, meterStart + 4, meterEnd - 4), white, 2.2).Faded(0.75);
}

// ---- score and clock
Drawing ScoreFrame() {
  return Path("M-190 -8L190 -8L180 44C176 58 166 64 152 64L-152 64C-166 64 -176 58 -180 44Z", Pearl(), ink, 5);
}
Drawing ScoreSide(Clan clan) {  // behind the left side's score; mirrored by the game for the right side
  const ClanColours& c = Colours(clan);
  return Path("M-179 -8L-6 -8L-6 53L-150 53C-161 53 -167 50 -170 41Z", VerticalGradient({c.main, c.deep}), ink, 3.4);
}
Drawing MessageStrip(Clan clan) {  // hangs below the left score; x 0 is the middle of the screen
  const ClanColours& c = Colours(clan);
  const char* cords = "M-126 50V112M-82 50V112";
  return Line(cords, ink, 10) + Line(cords, c.light, 4) +
         Path("M-5 109L-160 109L-171 172L-160 235L-5 235Z", VerticalGradient({c.main, c.deep}), ink, 5);
}
Drawing MessageLine(Clan clan) {  // a small board that hangs below the strip
  const ClanColours& c = Colours(clan);
  const char* cords = "M-126 50V250M-82 50V250";
  const char* board = "M-5 245L-162 245L-171 282L-162 319L-5 319Z";
  return Line(cords, ink, 10) + Line(cords, c.light, 4) +
         Path(board, VerticalGradient({"#3648a8", "#1f2468"}), ink, 12) + Path(board, "none", c.main, 5);
}
Drawing ClockDial() {
  return Circle(0, 0, 54, ink) + Circle(0, 0, 50.5, Pearl()) +
         Circle(0, 0, 42, VerticalGradient({"#3b4db0", "#1b2160"}), ink, 3.6) + Circle(0, 0, 36, "none", "#4b57b5", 5);
}
// ---- the classic battle: signs for the remaining bubbles and for the special bubbles
Drawing CountSign() {
  return Path("M-66 0L66 0L62 26C60 34 55 38 48 38L-48 38C-55 38 -60 34 -62 26Z",
              VerticalGradient({"#ffc94a", "#b5601f"}), ink, 4.4) +
         Rect(-18, 7, 76, 18, 9, "#1f2468", ink, 3.4);
}
Drawing CountFill(Tone tone) { return Rect(-36, 0, 72, 14, 7, tone) + Rect(-30, 2.5, 60, 3.4, 1.7, white).Faded(0.5); }
Drawing InkLevelDrop(bool full) {
  return Path("M0 -14C5 -6 11 -1 11 6A11 10 0 0 1 -11 6C-11 -1 -5 -6 0 -14Z", full ? "#7a5ae6" : "#6f7cae", ink, 3.2) +
         Line("M-5 6C-5 2 -3 0 -1 -3", "#e2d8ff", 2.8);
}
Drawing SpecialHolder() {
  return Circle(0, 4, 47, ink).Faded(0.35) + Circle(0, 0, 46, ink) +
         Circle(0, 0, 42.5, BoxLinear(0, 0, 1, 1, {{0, "#fff3c4"}, {0.5, "#ffc94a"}, {1, "#b5601f"}})) +
         Circle(0, 0, 36.5, VerticalGradient({"#3f53b5", "#1c1f63"}), ink, 3.4);
}
Drawing CountBadge() { return Circle(0, 0, 18, ink) + Circle(0, 0, 14.8, "#f4515f"); }

Drawing FinisherClock() {
  auto shape = [](double half, double low, double corner, double dip) {
    return SvgText("M", -half, "-8H", half, "C", half - 6, dip, half - 30, low, corner, low, "H", -corner, "C",
                   30 - half, low, 6 - half, dip, -half, "-8Z");
  };
  return Path(shape(210, 126, 120, 70), Pearl(), ink, 5) +
         Path(shape(196, 113, 116, 66), VerticalGradient({"#7a55e8", "#2b1766"}), ink, 3.6);
}

// ---- the clam, which opens when the super is ready; the special bubble is drawn between its two shells
Drawing UpperShell(bool open) {
  Paint shell = open ? VerticalGradient({"#ffb7d8", "#c23f96"}) : VerticalGradient({"#8d9ccb", "#47528f"});
  return Path("M-44 4C-54 -30 -34 -52 -20 -46C-14 -58 14 -58 20 -46C34 -52 54 -30 44 4Z", shell, ink, 4.6) +
         Line("M0 0L0 -44M-10 0L-24 -38M10 0L24 -38", open ? "#8d1f6c" : "#2f3672", 3).Faded(0.55) +
         (open ? Line("M-36 -2C-42 -24 -30 -38 -22 -36", "#ffe4f2", 4) : Drawing());
}
Drawing ClamBack() { return UpperShell(true).At(0, -16) + Ellipse(0, -6, 40, 15, "#6b1750", ink, 4); }
Drawing ClamFront() {
  return (Path("M-46 -6C-52 24 -30 40 -16 35C-10 42 10 42 16 35C30 40 52 24 46 -6C30 8 -30 8 -46 -6Z",
               VerticalGradient({"#ffb7d8", "#c23f96"}), ink, 4.6) +
          Line("M0 8L0 36M-14 6L-20 30M14 6L20 30", "#8d1f6c", 3).Faded(0.55) +
          Line("M-38 8C-36 18 -30 26 -24 28", "#ffe4f2", 4))
      .At(0, 6);
}
Drawing ClamClosed() {
  return (UpperShell(false) +
          Path("M-46 -2C-50 22 -30 34 -16 30C-10 36 10 36 16 30C30 34 50 22 46 -2C30 6 -30 6 -46 -2Z",
               VerticalGradient({"#8d9ccb", "#47528f"}), ink, 4.6) +
          Line("M0 10L0 31M-14 8L-19 25M14 8L19 25", "#2f3672", 3).Faded(0.55))
             .At(0, 2) +
         Line("M-40 2C-24 9 24 9 40 2", ink, 3.4);
}

Drawing GateEdge() {  // the edge at which the two halves of the gates meet; stretched to the screen's height
  return Rect(0, -20, 22, 80, 0, ink) +
         Rect(5, -20, 12, 80, 0, BoxLinear(0, 0, 1, 0, {{0, "#fff6dc"}, {1, "#cfc6f5"}}));
}

// ---- the striped band behind a fighter who fires a super. Its left and right edge match, because the game scrolls
// it. It is grey, because the game tints it.
constexpr Frame superGround{0, 0, 840, 330};
Drawing SuperGround() {
  constexpr double w = superGround.width, lean = 70, step = 120;
  Drawing band = Rect(0, 0, w, 330, 0, "#c9c9c9");
  for (double x = -step; x < w + step; x += step) {
    band += Path(SvgText("M", x, "330L", x + lean, "0h", step * 0.5, "L", x + step * 0.5, "330Z"), white);
    band +=
        Path(SvgText("M", x + step * 0.62, "330L", x + step * 0.62 + lean, "0h 7L", x + step * 0.62 + 7, "330Z"), white)
            .Faded(0.6);
  }
  for (double y : {0., 302.}) band += Rect(0, y, w, 28, 0, ink) + Rect(0, y + 8, w, 12, 0, white);
  return band;
}

// ---- thought bubbles, with the fighter at the lower left
Drawing Thought(Tone light, Tone main) {
  const char* cloud =
      "M-30 30C-46 30 -50 12 -40 4C-52 -10 -40 -30 -24 -28C-18 -44 8 -46 16 -34C32 -42 48 -26 40 -12C52 -4 48 18 34 20"
      "C28 34 8 38 0 30C-8 38 -24 38 -30 30Z";
  return Circle(-38, 46, 6, main, ink, 4) + Circle(-27, 38, 8, main, ink, 4) +
         Path(cloud, VerticalGradient({light, main}), ink, 5);
}

Drawing TapSign() { return Circle(0, 0, 52, ink) + Circle(0, 0, 48, Pearl()) + Circle(0, 0, 39, "#5b2fc0", ink, 3.6); }

// ---- a bottle for the ink that is collected in a stage
const char* bottle = "M-13 -46H13V-30C32 -24 38 -8 38 12C38 38 24 48 0 48C-24 48 -38 38 -38 12C-38 -8 -32 -24 -13 -30Z";
Drawing Glass() {
  return Path(bottle, VerticalGradient({"#dff6ff", "#8fb4e8"}), ink, 5) +
         Path("M-26 -2C-24 -14 -16 -20 -9 -22", "none", white, 6).Faded(0.9);
}
Drawing Cork() { return Rect(-17, -58, 34, 15, 5, VerticalGradient({"#e8b07a", "#a8643c"}), ink, 4.4); }
Drawing BottleInk() {  // a full bottle's ink, which the game clips to the current level
  return Path("M-9 -42H9V-26C27 -20 33 -6 33 12C33 34 21 43 0 43C-21 43 -33 34 -33 12C-33 -6 -27 -20 -9 -26Z",
              VerticalGradient({"#a58cff", "#6a4fd0", "#2b1766"})) +
         Line("M-25 12C-25 26 -18 35 -10 37", "#d6c8ff", 5).Faded(0.8);
}
Drawing BrokenBottle() {
  return Path("M-46 46C-60 30 -30 32 -28 22L28 22C34 34 62 30 50 46C40 56 -36 56 -46 46Z",
              VerticalGradient({"#6a4fd0", "#2b1766"}), ink, 5) +
         Path(
             "M-38 12C-38 2 -36 -6 -32 -13L-20 -2L-10 -18L2 -4L14 -22L22 -6L33 -12C36 -5 38 3 38 12C38 38 24 46 0 "
             "46C-24 46 -38 38 -38 12Z",
             VerticalGradient({"#b89cff", "#4a2fa0"}), ink, 5) +
         Line("M-28 14C-27 26 -20 34 -12 36", "#e6dcff", 5) +
         Path("M-34 -34l10 4l-4 12l-12 -5ZM26 -40l12 2l-2 12l-12 -3Z", "#dff6ff", ink, 4) +
         Path("M0 -50C4 -43 8 -39 8 -34A8 8 0 0 1 -8 -34C-8 -39 -4 -43 0 -50Z", "#6a4fd0", ink, 4);
}

}  // namespace

std::vector<PictureGroup> HudPictures() {
  // Announcements have an atlas of their own, so that all pictures that are always visible in a battle share one page.
  PictureGroup group{.name = "hud"}, announcements{.name = "announcements"};
  auto addTo = [](PictureGroup& group, const std::string& name, Frame frame, Drawing drawing) {
    group.pictures.push_back({name, frame, [drawing] { return drawing; }});
  };
  auto add = [&](const std::string& name, Frame frame, Drawing drawing) { addTo(group, name, frame, drawing); };
  for (int i = 0; i < 4; i++) {
    Clan clan = Clan(i);
    std::string name = clanNames[i];
    add("Hud/Portrait" + name, Frame::Around(64, 64), PortraitFrame(Colours(clan)));
    add("Hud/PortraitBack" + name, Frame::Around(47, 47), PortraitBack(Colours(clan)));
    add("Hud/Meter" + name, Frame::Around(64, 64), Meter(Colours(clan)));
    add("Hud/Score" + name, {-192, -8, 192, 66}, ScoreSide(clan));
    add("Hud/CountFill" + name, {-36, 0, 72, 14}, CountFill(Colours(clan).main));
    add("Hud/Strip" + name, {-174, 56, 172, 182}, MessageStrip(clan));
    add("Hud/Line" + name, {-177, 56, 178, 270}, MessageLine(clan));
    add("Hud/Plate" + name, {0, 0, 100, 40}, NamePlate(100, clan));
    group.pictures.back().border = {20, 0, 28, 0};
  }
  constexpr ClanColours guests = {"#f0d8ff", "#b07af5", "#6a3ac8", "#3c1f80"};
  add("Hud/PortraitGuest", Frame::Around(64, 64), PortraitFrame(guests));
  add("Hud/PortraitBackGuest", Frame::Around(47, 47), PortraitBack(guests));
  add("Hud/MeterGuest", Frame::Around(64, 64), Meter(guests));
  add("Hud/GateEdge", {0, 0, 22, 40}, GateEdge());
  group.pictures.back().border = {0, 14, 0, 14};
  addTo(announcements, "Hud/Versus", Frame::Around(220, 220), Burst(196, "#ffe34d", 14) + Burst(142, white, 12, 3));
  addTo(announcements, "Hud/SuperGround", superGround, SuperGround());
  add("Hud/ThoughtGood", Frame::Around(52, 56), Thought("#e6fff0", "#7ff0a0"));
  add("Hud/ThoughtBad", Frame::Around(52, 56), Thought("#ffe6ea", "#ff8a9a"));
  add("Hud/FaceMask", Frame::Around(47, 47), Circle(0, 0, 45, white));
  add("Hud/MeterShine", Frame::Around(64, 64), Line(Arc(0, 0, 52, meterStart, meterEnd), white, 10));
  add("Hud/CountSign", {-69, -3, 138, 44}, CountSign());
  add("Hud/InkDrop", Frame::Around(13, 17), InkLevelDrop(true));
  add("Hud/InkDropEmpty", Frame::Around(13, 17), InkLevelDrop(false));
  add("Hud/SpecialHolder", Frame::Around(48, 51), SpecialHolder());
  add("Hud/CountBadge", Frame::Around(18, 18), CountBadge());
  add("Hud/ScoreFrame", {-194, -8, 388, 76}, ScoreFrame());
  add("Hud/Clock", Frame::Around(55, 55), ClockDial());
  add("Hud/ClockRing", Frame::Around(55, 55), Circle(0, 0, 36, "none", "#ffd23f", 5));
  add("Hud/ClockRingAlarm", Frame::Around(55, 55), Circle(0, 0, 36, "none", "#ff6a7c", 6));
  add("Hud/FinisherClock", {-214, -8, 428, 138}, FinisherClock());
  add("Hud/ClamBack", Frame::Around(56, 76), ClamBack());
  add("Hud/ClamFront", Frame::Around(56, 76), ClamFront());
  add("Hud/ClamClosed", Frame::Around(56, 76), ClamClosed());
  add("Hud/TapSign", Frame::Around(53, 53), TapSign());
  add("Kit/RoundOff", Frame::Around(44, 47), RoundButton("Off", false));
  for (const char* colour : {"Aqua", "Yellow", "Coral", "Green", "Violet"}) {
    add(std::string("Kit/Round") + colour, Frame::Around(44, 47), RoundButton(colour, false));
    add(std::string("Kit/Round") + colour + "Pressed", Frame::Around(44, 47), RoundButton(colour, true));
  }
  Frame bottleFrame = Frame::Around(60, 62);
  add("InkMeter/Ink_Meter_Empty", bottleFrame, Glass() + Cork());
  add("InkMeter/Ink_Meter_Fill", bottleFrame, BottleInk());  // drawn over the empty bottle
  add("InkMeter/Ink_Meter_Broken_Full", bottleFrame, BrokenBottle());
  return {group, announcements};
}
