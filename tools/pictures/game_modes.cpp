// Pictures for the cards of the game modes. The game adds fighters in front of them.
#include "tools/pictures/battle.h"
#include "tools/pictures/bubbles.h"
#include "tools/pictures/effects.h"
#include "tools/pictures/icons.h"
#include "tools/pictures/kit.h"
#include "tools/pictures/pictures.h"
#include "tools/pictures/stage.h"

namespace {
constexpr double signWidth = 194, signHeight = 177;

Drawing Place(const Stage& stage) { return stage.WithCrowd().At(-384, -223, 0, 0.6); }

Drawing Adventure() {
  Drawing road = Place(Palace());
  const std::string path = "M-200 150C-150 100 -60 175 60 118S150 60 210 70";
  road += Line(path, ink, 28).Faded(0.4) + Line(path, "#f4fdff", 10).Dashed(0.1, 22);
  for (auto [x, y, number, tone] : {std::tuple{62, 116, "2", "#3fc95a"}, {146, 74, "3", "#ffb91f"}})
    road += Circle(x, y + 4, 30, ink) + Circle(x, y, 25, tone, ink, 5) + Ellipse(x, y - 12, 13, 5, white).Faded(0.5) +
            Text(x, y + 10, number, {.size = 30});
  return road;
}
Drawing OnlineMatch() {
  return Place(Stadium()) + Beams(300, "#fff0a0").Faded(0.5) + Icon("World").At(0, -26, 0, 4.6) +
         Icon("Bolt").At(0, 104, 0, 2);
}
Drawing House() {
  Drawing house =
      Place(Suburbia()) + Path("M-150 200V-40H150V200Z", VerticalGradient({"#ffe0b0", "#f0a06a"}), ink, 5) +
      Path("M-184 -26L0 -148L184 -26L160 -4L0 -106L-160 -4Z", VerticalGradient({"#ff8a7c", "#c4304c"}), ink, 5);
  for (double r : {12., 25., 38.})  // a wireless signal between two devices
    house += Line(SvgText("M", -r, -30 - r * 0.6, "Q0", -30 - r * 1.5, r, -30 - r * 0.6), ink, 13) +
             Line(SvgText("M", -r, -30 - r * 0.6, "Q0", -30 - r * 1.5, r, -30 - r * 0.6), white, 6.5);
  return house + Circle(0, -24, 7, white, ink, 3.4);
}
Drawing TwoPlayers() {
  return Rect(-signWidth, -signHeight, 2 * signWidth, 2 * signHeight, 0, VerticalGradient({"#7fd8ff", "#2f6bea"})) +
         Path("M-200 -180H24L-24 180H-200Z", VerticalGradient({"#ffb07a", "#e0354f"})) +
         Line("M24 -180L-24 180", white, 8) + Base(Clan::Squid).At(-100, 128, 0, 0.9) +
         Base(Clan::Octopus).At(100, 128, 0, 0.9);
}
Drawing Practice() {
  Drawing target = Place(University()) + Line("M42 60L20 190M118 60L140 190", ink, 14) +
                   Line("M42 60L20 190M118 60L140 190", "#e8b07a", 6) + Circle(80, -6, 96, "#f4515f", ink, 5);
  for (auto [r, tone] : {std::pair{72, white}, {48, Tone("#f4515f")}, {24, white}}) target += Circle(80, -6, r, tone);
  return target + Bubble("Red").At(70, -14, 0, 1.2);
}
}  // namespace

PictureGroup GameModePictures() {
  PictureGroup group{.name = "ways", .pixelsPerUnit = 1.5};
  constexpr std::pair<const char*, Drawing (*)()> ways[] = {{"Adventure", Adventure},
                                                            {"Online", OnlineMatch},
                                                            {"House", House},
                                                            {"TwoPlayers", TwoPlayers},
                                                            {"Practice", Practice}};
  for (auto [name, draw] : ways) {
    const std::string window =
        RoundRectPath(-signWidth + 3, -signHeight + 3, 2 * signWidth - 6, 2 * signHeight - 6, 16);
    group.pictures.push_back({std::string("Ways/") + name, Frame::Around(signWidth, signHeight),
                              [=] { return draw().ClippedTo(window) + Path(window, "none", ink, 5); }});
  }
  const Frame button{0, 0, 250, 86};  // the game writes the mode's name beside the bolt
  group.pictures.push_back(
      {"Ways/QuickDuel", button, [] { return Button(250, 86, "Violet") + Icon("Bolt").At(46, 37, 0, 1.05); }});
  group.pictures.push_back({"Ways/QuickDuelPressed", button,
                            [] { return PressedButton(250, 86, "Violet") + Icon("Bolt").At(46, 41, 0, 1.05); }});
  return group;
}
