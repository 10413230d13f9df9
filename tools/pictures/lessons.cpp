// Instruction pages without words: the action on the left, its result on the right.
#include "tools/pictures/bubbles.h"
#include "tools/pictures/effects.h"
#include "tools/pictures/hud.h"
#include "tools/pictures/icons.h"
#include "tools/pictures/kit.h"
#include "tools/pictures/pictures.h"

namespace {
constexpr double pageWidth = 320, pageHeight = 180, gap = 67;  // `gap` is the distance between bubbles
using Kinds = std::vector<const char*>;                        // kinds of bubbles; an empty name is an empty place

// A part of a ring, drawn as a straight line.
Drawing Track(double x, double y, const Kinds& kinds, const BoardLook& look = octopusBoard) {
  std::string path = SvgText("M", x, y, "h", gap * double(kinds.size() - 1));
  Drawing track = Line(path, ink, 76).Faded(0.42) + Line(path, look.rim, 70).Faded(0.9) +
                  Line(path, Mix("#1a2a6c", look.deep, 0.6), 64);
  for (size_t i = 0; i < kinds.size(); i++)
    if (*kinds[i]) track += Bubble(kinds[i]).At(x + gap * double(i), y);
  return track;
}
Drawing Row(double x, double y, const Kinds& kinds, double size = 1) {
  return Each(int(kinds.size()), [&](int i) { return Bubble(kinds[size_t(i)]).At(x + gap * size * i, y, 0, size); });
}
Drawing AimLine(double x, double y, double toX, double toY) {
  double length = std::hypot(toX - x, toY - y), turn = std::atan2(toY - y, toX - x) * 180 / M_PI;
  return Each(int(length / 27), [&](int i) {
    return (Line("M-6 -7L5 0L-6 7", ink, 8.5) + Line("M-6 -7L5 0L-6 7", white, 4.4))
        .At(x + (toX - x) * i * 27 / length, y + (toY - y) * i * 27 / length, turn);
  });
}
Drawing Flying(const char* kind, double x, double y, double turn) {
  Paint tail = Linear(-110, 0, 0, 0, {{0, white, 0}, {1, white, 0.8}});
  return Path("M0 -23C-40 -20 -80 -8 -110 0C-80 8 -40 20 0 23Z", tail).At(x, y, turn) + Bubble(kind).At(x, y, 0, 0.9);
}
Drawing Pop(double x, double y) { return (Burst(44, "#fff6a8", 9) + Burst(27, white, 8, 3)).At(x, y); }
Drawing Touch(double x, double y) {
  return Circle(x, y, 26, white).Faded(0.3) + Icon("Hand").At(x + 16, y + 40, -14, 1.9);
}
Drawing Then(double y = 0) {  // an arrow from the left half to the right one
  return Path("M-26 -14H2V-30L32 0L2 30V14H-26Z", "#ffe34d", ink, 5).At(0, y);
}
Drawing Stand(Clan clan, double x, double y) { return Base(clan, BaseState::Active, 2).At(x, y); }
Drawing Side(const Drawing& what, double x) { return Card(280, 300, "#2c3a8f").At(x - 140, -150) + what.At(x, 0); }
Drawing Halves(const Drawing& left, const Drawing& right) { return Side(left, -166) + Side(right, 166) + Then(); }
Drawing Stun(double x, double y) {
  return Each(3,
              [](int i) {
                return Path(Star(0, 0, 15), i % 2 ? "#9ff6ff" : "#ffe34d", ink, 3.4)
                    .At(i * 44 - 44, i % 2 ? -16 : 0, i * 20);
              })
      .At(x, y);
}

Drawing Shoot() {
  return Track(40, -100, {"Blue", "Blue", "Yellow", "Green"}) + Stand(Clan::Squid, -200, 110) +
         Bubble("Blue").At(-200, 62) + AimLine(-160, 40, 12, -72) + Touch(-130, 90);
}
Drawing Match() {
  return Halves(
      Row(-67, -60, {"Blue", "Blue", "Red"}) + Flying("Blue", -67, 50, -90),
      Pop(-50, -50) + Pop(10, -50) + Pop(-20, 20) + Text(20, 108, "+150", {.size = 50, .fill = "#ffe34d", .drop = 4}));
}
Drawing Exchange() {
  Drawing pod = Switcher({"#3f53b5", "#1c1f63", "#ffe34d"});
  return Halves((pod + Bubble("Red").At(-11, -8) + Bubble("Blue").At(27, 20, 0, 0.62)).Scaled(1.6, 1.6) + Touch(30, 50),
                (pod + Bubble("Blue").At(-11, -8) + Bubble("Red").At(27, 20, 0, 0.62)).Scaled(1.6, 1.6));
}
Drawing CrossLink() {
  return Track(-200, -90, {"Yellow", "Green", "Red", "Red", "Red", "Blue", "Orange"}) +
         Track(-200, -4, {"Green", "Blue", "Yellow", "Red", "Purple", "Purple", "Green"}) + Pop(-66, -90) +
         Pop(2, -90) + Pop(68, -90) + Pop(2, -4) + Text(0, 110, "+20%", {.size = 60, .fill = "#7ff0a0", .drop = 5});
}
Drawing ThrownAway() {
  Drawing drain = Circle(0, 0, 62, ink) + Circle(0, 0, 57, Pearl()) + Circle(0, 0, 46, "#0e2052", ink, 4) +
                  Icon("Trash").Scaled(1.6, 1.6);
  return Stand(Clan::Squid, -210, 70) + Flying("Orange", -30, 0, 0) + drain.At(170, 0) + AimLine(30, 0, 90, 0);
}
Drawing ArmourBreaks() {
  return Row(-200, -20, {"SPD_Full"}, 1.7) + Row(0, -20, {"SPD_FirstHit"}, 1.7) +
         Row(200, -20, {"SPD_SecondHit"}, 1.7) + Then(-20).At(-100, 0, 0, 0.8) + Then(-20).At(100, 0, 0, 0.8) +
         Row(-200, 96, {"Blue"}, 0.8) + Row(0, 96, {"Red"}, 0.8) + Pop(200, 100);
}
Drawing StunThem() {
  return Halves(Row(-67, -50, {"Red", "Red", "Red"}) + Pop(0, -50) + Text(0, 90, "3+", {.size = 70, .drop = 5}),
                Stand(Clan::Octopus, 0, 70) + Stun(0, -20) + Icon("Clock").At(0, -90, 0, 1.6));
}
Drawing Super() {
  return Halves(
      Circle(0, -10, 70, "none", ink, 24) + Circle(0, -10, 70, "none", "#ffe34d", 14) + Icon("Bolt").At(0, -10, 0, 2.2),
      Glow(120, "#ffec80") + Row(0, -20, {"Stunner"}, 1.8) + Touch(20, 40));
}
Drawing ClearAll() {
  return Halves(
      Track(-100, -80, {"Red", "Blue", "Red", "Red"}) + Track(-100, 10, {"Green", "Green", "Blue", "Green"}),
      Icon("Cup").At(0, -30, 0, 3.4) + Each(3, [](int i) { return Icon("Star").At(i * 60 - 60, 96, 0, 1.3); }));
}
Drawing PickFighter() {
  Drawing faces;
  for (int i = 0; i < 6; i++)
    faces += ClanBadge(i % 2 ? Clan::Octopus : Clan::Squid, i < 4 ? ClanBadgeState::Awake : ClanBadgeState::Asleep)
                 .At(i % 3 * 140 - 140, i / 3 * 130 - 76, 0, 0.95);
  return faces + Circle(0, -76, 64, "none", "#ffe34d", 7) + Touch(10, -40);
}
Drawing Strengths() {
  Drawing card;
  for (auto [row, icon, value] : {std::tuple{0, "Fist", 5}, {1, "Shield", 2}, {2, "Swift", 3}}) {
    card += Icon(icon).At(-150, row * 90 - 90, 0, 1.7);
    for (int i = 0; i < 5; i++)
      card += Rect(-90 + i * 56, row * 90 - 114, 44, 48, 12, i < value ? "#ffe34d" : "#2a2566", ink, 4);
  }
  return card;
}
Drawing Ranks() {
  Drawing shields = Each(3, [](int i) {
    constexpr std::pair<const char*, const char*> ranks[] = {{"B", "#58c8ff"}, {"A", "#ff6a7c"}, {"S", "#ffb92e"}};
    return (RankShield(ranks[i].second) + Text(0, 10, ranks[i].first, {.size = 32, .edgeWidth = 6}))
        .At(i * 190 - 190, -20 - i * 16, 0, 1.7 + i * 0.35);
  });
  return shields + Then(-20).At(-96, 6, 0, 0.7) + Then(-20).At(92, -6, 0, 0.7) + Icon("Star").At(-30, 124, 0, 1.4) +
         Text(40, 136, "+24", {.size = 44, .fill = "#7ff0a0", .drop = 3});
}
Drawing Unlock() {
  return Halves(
      ClanBadge(Clan::Octopus, ClanBadgeState::Asleep).Scaled(1.5, 1.5) + Icon("Lock").At(56, 60, 0, 2),
      ClanBadge(Clan::Octopus).Scaled(1.5, 1.5) + Icon("Pearl").At(-56, 84, 0, 1.4) + Icon("Cup").At(56, 84, 0, 1.4));
}
Drawing Online() {
  auto player = [](Clan clan, double x) { return Stand(clan, x, 90) + ClanBadge(clan).At(x, 10, 0, 1.2); };
  return player(Clan::Squid, -190) + player(Clan::Octopus, 190) + Icon("World").At(0, -50, 0, 3.4) +
         Then().At(-70, 76, 0, 0.6) + Then().Scaled(-0.6, 0.6).At(70, 76);
}
Drawing Leaving() {
  return Halves(Icon("Door").At(0, -10, 0, 3.6),
                Icon("Star").At(0, -50, 0, 2.4) + Text(0, 90, "-24", {.size = 70, .fill = "#ff9a9a", .drop = 5}));
}

// The left side of a battle: full rings around the whirlpool and the base.
Drawing OwnHalf() {
  constexpr const char* colours[] = {"Blue", "Yellow", "Red", "Green"};
  Drawing bubbles;
  for (size_t r = 0; r < std::size(rings); r++)
    for (int k = 0; k < rings[r].places; k++) {
      Vec2 at = rings[r].Place(k);
      bubbles += Bubble(colours[(size_t(k) / 3 + r) % std::size(colours)]).At(-at.x, at.y);
    }
  return (Board(octopusBoard).At(0, 0, 0, -1, 1) + bubbles + Whirlpool() + Base(Clan::Octopus).At(0, 70))
      .Scaled(0.8, 0.8);
}
Drawing Finger() { return Icon("Hand").Scaled(2.2, 2.2); }
// A yellow ring that marks a bubble.
Drawing Mark() { return Circle(0, 0, 35, "none", ink, 11) + Circle(0, 0, 35, "none", "#ffe34d", 5.5); }

Drawing Page(const Drawing& lesson) {
  std::string frame = RoundRectPath(-pageWidth, -pageHeight, 2 * pageWidth, 2 * pageHeight, 26);
  return (Path(frame, VerticalGradient({"#2fa3d6", "#2c5cab", "#34409c"})) +
          Beams(420, white, 16).At(0, -200).Faded(0.12) + lesson)
      .ClippedTo(frame);
}
}  // namespace

PictureGroup LessonPictures() {
  PictureGroup group{.name = "lessons", .pixelsPerUnit = 1.5};
  auto add = [&](const std::string& name, Drawing (*draw)()) {
    group.pictures.push_back({name, Frame::Around(pageWidth, pageHeight), [draw] { return Page(draw()); }});
  };
  Drawing (*const pages[])() = {Shoot, Match,       Exchange,  ClearAll, CrossLink, ThrownAway, ArmourBreaks, StunThem,
                                Super, PickFighter, Strengths, Ranks,    Unlock,    Online,     Leaving};
  for (size_t i = 0; i < std::size(pages); i++) add("Instructions/" + std::to_string(i), pages[i]);
  group.pictures.push_back({"Instructions/OwnHalf", Frame::Around(256, 256), OwnHalf});
  group.pictures.push_back({"Instructions/Finger", Frame::Around(60, 60), Finger});
  group.pictures.push_back({"Instructions/Mark", Frame::Around(42, 42), Mark});
  return group;
}
