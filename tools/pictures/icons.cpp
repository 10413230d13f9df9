#include "tools/pictures/icons.h"

#include "tools/pictures/pictures.h"

namespace {
constexpr double iconEdge = 3.6;
constexpr const char* hollow = "#6c7cc9";  // the colour seen through holes

Drawing Shape(const std::string& path, const Paint& fill = white) { return Path(path, fill, ink, iconEdge); }
Drawing Stroke(const std::string& path, double width = 7, const Paint& colour = white) {
  return Line(path, ink, width + 6) + Line(path, colour, width);
}
Drawing Disc(double x, double y, double r, const Paint& fill = white) { return Circle(x, y, r, fill, ink, iconEdge); }

// Crosses an icon out, for "off" or "no connection".
Drawing Off(const Drawing& icon) { return icon.Faded(0.75) + Stroke("M-17 17L17 -17", 6, "#ff6a7c"); }

Drawing Gear() {
  auto teeth = [](double r, double width, double top, const Paint& line) {
    return Each(8, [&](int i) { return Rect(-width / 2, top, width, 11, r, white, line, iconEdge).Turned(i * 45); });
  };
  return teeth(2.4, 9.2, -21, ink) + Disc(0, 0, 14.5) + teeth(1.4, 5.6, -19.2, "none") + Circle(0, 0, 12.6, white) +
         Disc(0, 0, 5.6, hollow);
}
Drawing Sound() {
  return Shape("M-18 -7L-9 -7L2 -17L2 17L-9 7L-18 7Z") + Stroke("M9 -9C14 -4 14 4 9 9M15 -15C23 -7 23 7 15 15", 4);
}
Drawing Music() {
  return Line("M-6 12L-6 -14L14 -18L14 7", ink, 10) + Ellipse(-11, 13, 8, 6.4, white, ink, iconEdge) +
         Ellipse(9, 8, 8, 6.4, white, ink, iconEdge) + Line("M-5.4 12L-5.4 -14L14.6 -18L14.6 7", white, 4.4);
}
Drawing Home() {
  return Shape("M-20 1L0 -18L20 1L14 1L14 17L-14 17L-14 1Z") + Rect(-4.5, 5, 9, 12, 2, hollow, ink, 2.6);
}
Drawing Redo() {
  return Line("M13 -10A16 16 0 1 0 16 4", ink, 12.6) + Shape("M18 -20L18 -4L3 -6Z") +
         Line("M12 -11A16 16 0 1 0 16 4", white, 6.4);
}
Drawing Lock() {
  return Stroke("M-9 -3L-9 -10A9 9 0 0 1 9 -10L9 -3", 4.8) + Rect(-15, -4, 30, 22, 5, white, ink, iconEdge) +
         Circle(0, 5, 3.6, ink) + Line("M0 5L0 11", ink, 4);
}
Drawing Cup() {
  const char* ears = "M-11 -14C-24 -16 -22 2 -8 2M11 -14C24 -16 22 2 8 2";
  return Line(ears, ink, 9) + Line(ears, "#ffc93c", 3.8) +
         Shape("M-13 -19L13 -19C13 -2 9 5 3 7L3 12L9 14L9 19L-9 19L-9 14L-3 12L-3 7C-9 5 -13 -2 -13 -19Z", "#ffc93c") +
         Line("M-7 -14C-7 -6 -5 0 -3 2", "#fff3b0", 3.6);
}
Drawing Cart() {
  const char* wire = "M-21 -15L-14 -15L-8 8L13 8L19 -9L-11 -9";
  return Line(wire, ink, 11) + Path("M-14 -15L-8 8L13 8L19 -9L-11 -9Z", white) + Line(wire, white, 4.8) +
         Circle(-5, 16, 4, white, ink, 3) + Circle(10, 16, 4, white, ink, 3);
}
Drawing Gift() {
  return Rect(-17, -4, 34, 22, 3, "#ff6a7c", ink, iconEdge) + Rect(-20, -11, 40, 9, 3, "#ff8f9c", ink, iconEdge) +
         Rect(-4, -11, 8, 29, 0, "#ffe34d", ink, 2.6) +
         Path("M0 -12C-16 -12 -14 -24 -4 -19C-1 -17 0 -14 0 -12C0 -14 1 -17 4 -19C14 -24 16 -12 0 -12Z", "#ffe34d", ink,
              3.2);
}
Drawing Friends() {
  return Disc(9, -8, 8, "#c9d9ff") + Shape("M-2 16C-2 2 21 2 21 16Z", "#c9d9ff") + Disc(-6, -7, 9.4) +
         Shape("M-21 18C-21 0 9 0 9 18Z");
}
Drawing Player() { return Disc(0, -8, 10.4) + Shape("M-18 19C-18 -1 18 -1 18 19Z"); }
Drawing Info() { return Disc(0, 0, 19) + Circle(0, -9, 3.2, ink) + Line("M0 -1L0 10", ink, 6); }
Drawing Help() {
  return Disc(0, 0, 19) + Line("M-6 -6C-6 -14 7 -13 6 -5C5 0 0 0 0 4", ink, 5.4) + Circle(0, 11, 3, ink);
}
Drawing Chat() {
  return Shape(
             "M-19 -15L19 -15C21 -15 22 -13 22 -11L22 6C22 8 21 10 19 10L0 10L-10 19L-9 10L-19 10C-21 10 -22 8 -22 6"
             "L-22 -11C-22 -13 -21 -15 -19 -15Z") +
         Each(3, [](int i) { return Circle(i * 9 - 9, -2, 2.8, ink); });
}
Drawing StarIcon() {
  return Shape("M0 -20L5.8 -7L20 -5.6L9.4 3.8L12.6 17.6L0 10.4L-12.6 17.6L-9.4 3.8L-20 -5.6L-5.8 -7Z", "#ffd23f") +
         Line("M-8 -3L-2 -4L0 -11", "#fff6c0", 3);
}
Drawing World() {
  return Disc(0, 0, 19, "#6fd8ff") + Path(
                                         "M-12 -13C-4 -16 2 -12 -2 -7C-4 -2 -12 -3 -15 1C-17 -4 -16 -9 -12 -13ZM4 "
                                         "-4C10 -8 17 -5 17 1C16 8 10 14 5 14"
                                         "C3 9 7 6 3 3C1 1 2 -3 4 -4Z",
                                         "#58c95a", ink, 2.6);
}
Drawing Heart() {
  return Shape("M0 17C-24 2 -20 -17 -8 -17C-3 -17 0 -13 0 -10C0 -13 3 -17 8 -17C20 -17 24 2 0 17Z", "#ff5f7c") +
         Line("M-12 -6C-12 -10 -10 -12 -7 -12", "#ffd0da", 3.6);
}
// ---- currencies
Drawing PearlCoin() {
  Paint gleam = BoxRadial(0.36, 0.3, 0.8, {{0, white}, {0.45, "#fff0f6"}, {0.75, "#d9c9f5"}, {1, "#9ddcf5"}});
  return Disc(0, 0, 19, gleam) + Line("M-12 -4C-11 -10 -7 -13 -2 -13", white, 5) +
         Line("M12 6C10 11 6 14 1 14", "#ff9fd0", 3).Faded(0.7);
}
Drawing ShellCoin() {
  return Shape("M-7 18L7 18L8 11C17 8 22 0 20 -8C16 -17 8 -20 0 -20C-8 -20 -16 -17 -20 -8C-22 0 -17 8 -8 11Z",
               VerticalGradient({"#ffd98a", "#ff9a5c", "#e2486a"})) +
         Line("M0 11L0 -15M-5 10L-11 -11M5 10L11 -11", "#a82a52", 2.8) +
         Line("M-15 -6C-13 -11 -9 -14 -5 -15", "#fff3d0", 3.4);
}
Drawing Gem() {
  return Shape("M-11 -17L11 -17L21 -5L0 20L-21 -5Z", VerticalGradient({"#c8fff0", "#3fe0c0", "#1590b0"})) +
         Shape("M-21 -5L-8 -5L0 20Z", "#28b4c8").Faded(0.7) + Shape("M21 -5L8 -5L0 20Z", "#0d7396").Faded(0.7) +
         Line("M-21 -5L21 -5M-8 -5L-4 -17M8 -5L4 -17M-8 -5L0 20M8 -5L0 20", "#e9fffa", 2).Faded(0.8);
}
Drawing Mussel() {
  Paint blue = BoxLinear(0, 0, 1, 1, {{0, "#a9b4ff"}, {0.45, "#5a63e0"}, {1, "#2a2a86"}});
  return Shape("M-19 9C-22 -8 -6 -22 13 -21C19 -20 20 -14 17 -9C10 4 0 13 -12 16C-17 17 -19 14 -19 9Z", blue) +
         Shape("M-13 16C-1 15 12 5 18 -10C24 0 19 14 7 18C-1 21 -10 21 -13 16Z", "#ffa24d") +
         Line("M-5 16C3 13 11 7 16 -1", "#ffe0b0", 3.4) +
         Line("M-14 6C-13 -5 -4 -14 6 -16M-8 10C-4 2 4 -6 12 -13", "#dfe4ff", 2.8).Faded(0.9);
}
// ---- game modes and their items
Drawing Puzzle() {
  return Shape(
             "M-17 -10L-6 -10C-10 -20 8 -20 4 -10L15 -10L15 1C25 -3 25 15 15 11L15 19L-17 19L-17 10C-8 13 -8 -4 -17 "
             "-1Z",
             "#d9b4ff") +
         Line("M-12 -5L-5 -5", white, 3);
}
Drawing Extreme() {
  return Shape(
             "M-1 -22C2 -12 16 -8 16 6C16 16 8 20 0 20C-9 20 -16 15 -16 5C-16 -2 -12 -6 -10 -12C-7 -8 -5 -7 -4 -6C-6 "
             "-12 -4 -18 -1 -22Z",
             "#ff8a3c") +
         Path("M0 0C3 4 8 6 7 11C6 16 -7 16 -7 10C-7 6 -2 5 0 0Z", "#fff0a0");
}
Drawing InkDrop() {
  return Shape("M0 -20C7 -9 15 -2 15 7A15 14 0 0 1 -15 7C-15 -2 -7 -9 0 -20Z", "#6a4fd0") +
         Line("M-8 6C-8 1 -5 -3 -3 -6", "#d6c8ff", 4);
}
Drawing Clock() { return Disc(0, 0, 18) + Line("M0 -10L0 1L8 5", ink, 4.6); }
Drawing Pen() {
  return (Rect(-6, -20, 12, 30, 2, "#ffcb1f", ink, iconEdge) + Path("M-6 10L6 10L0 21Z", "#ffe6c8", ink, 3) +
          Rect(-6, -22, 12, 8, 2, "#ff7a9a", ink, 3))
      .Turned(40);
}
Drawing Brush() {
  return Stroke("M-4 4L14 -18", 5.4, "#ffcb1f") + Shape("M-2 0C-16 -2 -10 14 -20 16C-8 24 8 18 4 6Z", "#ff6a9a");
}
Drawing Stats() {
  return Rect(-18, 0, 10, 18, 2, "#8ff0a0", ink, iconEdge) + Rect(-5, -10, 10, 28, 2, "#ffe34d", ink, iconEdge) +
         Rect(8, -20, 10, 38, 2, "#ff8a9a", ink, iconEdge);
}
Drawing Mail() { return Rect(-20, -14, 40, 28, 4, white, ink, iconEdge) + Line("M-19 -12L0 4L19 -12", ink, 3.6); }
Drawing Door() { return Shape("M-14 -19L4 -19L4 19L-14 19Z") + Stroke("M2 0L20 0M13 -8L21 0L13 8", 4.4); }
Drawing Bolt() { return Shape("M5 -21L-13 3L-2 3L-7 21L14 -6L2 -6Z", "#ffe93d"); }
Drawing Crown() {
  return Shape("M-19 13L-22 -11L-9 -1L0 -18L9 -1L22 -11L19 13Z", "#ffd23f") + Line("M-13 7L13 7", "#d9791c", 3.4) +
         Circle(0, -18, 3.4, "#ff6a9a", ink, 2.4);
}
Drawing Shield() {
  return Shape("M0 -20L17 -13C17 5 11 14 0 20C-11 14 -17 5 -17 -13Z", "#7fc6ff") +
         Path("M0 -14L0 14C-8 10 -12 3 -12 -9Z", "#d6f0ff");
}
Drawing Fist() {
  return Shape(
             "M-15 -8C-17 -15 -9 -18 -6 -14C-5 -20 3 -20 4 -15C7 -20 14 -17 13 -11C19 -11 20 -3 16 1L12 12L-9 12Q-18 3 "
             "-15 -8Z",
             "#ffb07a") +
         Rect(-11, 11, 25, 9, 3, "#f4515f", ink, iconEdge) +
         Line("M-6 -13L-6 -5M4 -14L4 -5M12 -10L11 -4M-14 1Q-4 5 -1 -3", ink, 3);
}
Drawing Swift() {  // a boot with a wing, for speed
  return Shape("M-12 -18L2 -18L3 -2L16 4C21 7 20 15 16 15L-12 15Z", "#ffcb1f") + Line("M-12 15L16 15", ink, 6) +
         Shape("M-8 -10C-18 -16 -23 -10 -21 -6C-24 -2 -20 3 -15 2C-13 6 -7 4 -6 0Z", "#eaf6ff");
}
Drawing Barbell() {
  Drawing end = Rect(9, -14, 7, 28, 3, "#a8bcd8", ink, iconEdge) + Rect(16, -10, 6, 20, 3, "#7f93b8", ink, iconEdge);
  return Stroke("M-9 0L9 0", 4.4) + end + end.Scaled(-1, 1);
}
Drawing Anchor() {
  return Stroke("M0 -8L0 16M-8 -4L8 -4M-16 3C-15 13 -7 17 0 17C7 17 15 13 16 3", 5) +
         Circle(0, -14, 5, "none", ink, 9) + Circle(0, -14, 5, "none", white, 4);
}
Drawing Scales() {
  return Stroke("M0 -16L0 15M-10 16L10 16M-15 -10L15 -10", 4.6) + Shape("M-22 2L-8 2C-8 10 -22 10 -22 2Z", "#ffd23f") +
         Shape("M8 2L22 2C22 10 8 10 8 2Z", "#ffd23f") +
         Line("M-15 -9L-21 2M-15 -9L-9 2M15 -9L9 2M15 -9L21 2", ink, 2.6);
}
Drawing Horns() {
  return Shape(
             "M-12 -4C-22 -8 -22 -18 -18 -22C-16 -14 -10 -14 -6 -12C-2 -13 2 -13 6 -12C10 -14 16 -14 18 -22C22 -18 22 "
             "-8 12 -4"
             "C17 8 8 18 0 18C-8 18 -17 8 -12 -4Z",
             "#b45cf0") +
         Line("M-9 0L-3 3M9 0L3 3", ink, 3.6) + Line("M-6 10Q0 6 6 10", ink, 3.2);
}
Drawing Mask() {  // a hero's mask
  return Shape("M-20 -8C-10 -14 -5 -8 0 -8C5 -8 10 -14 20 -8C21 6 10 12 3 5Q0 2 -3 5C-10 12 -21 6 -20 -8Z", "#f4515f") +
         Ellipse(-9, -1, 4.6, 4, white, ink, 2.4) + Ellipse(9, -1, 4.6, 4, white, ink, 2.4);
}
Drawing Share() {
  return Stroke("M-11 0L11 -11M-11 0L11 11", 4.4) + Disc(-12, 0, 6.4) + Disc(12, -12, 6.4) + Disc(12, 12, 6.4);
}
Drawing Camera() {
  return Shape("M-20 -9L-10 -9L-6 -16L6 -16L10 -9L20 -9L20 15L-20 15Z") + Disc(0, 2, 8.4, "#7fd8ff") +
         Line("M-4 0Q-3 -3 0 -3", white, 2.6);
}
Drawing Languages() {
  return Rect(-21, -17, 26, 26, 6, "#7fd8ff", ink, iconEdge) + Rect(-5, -7, 26, 26, 6, white, ink, iconEdge) +
         Line("M-15 3L-8 -12L-3 -1M-12 -3L-5 -3", ink, 3.2) +
         Line("M2 1L14 1M8 -3L8 1M3 14Q11 10 12 1M4 5Q8 11 13 14", ink, 2.8);
}
Drawing Signal(Tone tone) {
  return Each(3, [&](int i) { return Rect(-18 + i * 13, 6 - i * 11, 10, 12 + i * 11, 2.5, tone, ink, iconEdge); });
}
Drawing Cloud() { return Shape("M-13 14C-25 14 -24 -2 -13 -2C-14 -18 8 -20 10 -6C23 -8 24 14 11 14Z"); }
Drawing CloudFailed() { return Cloud() + Stroke("M-5 -2L5 8M5 -2L-5 8", 3.6, "#ff6a7c"); }
Drawing Trash() {  // a fish bone, for bubbles that are thrown away
  return Stroke("M-9 0L10 0M-4 -6L-4 6M2 -6L2 6", 3.4) + Shape("M9 0L18 -8L18 8Z") + Disc(-13, 0, 6);
}
Drawing Swap() { return Stroke("M-15 -4L13 -4M5 -13L14 -4", 5) + Stroke("M15 8L-13 8M-5 17L-14 8", 5, "#ffe34d"); }
Drawing Target() {
  return Disc(0, 0, 19, "#f4515f") + Circle(0, 0, 12.4, white) + Circle(0, 0, 6.4, "#f4515f") +
         Line("M0 0L17 -17", ink, 4);
}
Drawing Hand() {  // a pointing hand, for tutorials
  return Shape(
             "M-5 -20C-5 -25 3 -25 3 -20L3 -6C12 -8 19 -4 18 4L16 14C15 20 11 22 5 22L0 22C-6 22 -9 18 -12 12L-17 4"
             "C-19 -1 -13 -4 -10 0L-5 6Z") +
         Line("M8 -3L8 4M13 0L13 5", ink, 2.6);
}
Drawing Film() {
  return Rect(-20, -15, 40, 30, 4, "#5a63e0", ink, iconEdge) +
         Each(4,
              [](int i) { return Rect(-17 + i * 10, -12, 5, 4, 1, white) + Rect(-17 + i * 10, 8, 5, 4, 1, white); }) +
         Path("M-5 -6L7 0L-5 6Z", white);
}
Drawing Book() {
  return Shape("M0 -11C-6 -17 -14 -17 -21 -15L-21 12C-14 10 -6 11 0 16C6 11 14 10 21 12L21 -15C14 -17 6 -17 0 -11Z") +
         Line("M0 -10L0 15M-15 -8L-6 -6M-15 -1L-6 1M15 -8L6 -6M15 -1L6 1", ink, 2.8);
}
Drawing News() {
  return Shape("M-20 -16L14 -16L14 -6L20 -6L20 12Q20 17 15 17L-15 17Q-20 17 -20 12Z") +
         Rect(-14, -9, 13, 11, 2, "#f4515f") + Line("M4 -9L9 -9M4 -2L9 -2M-14 9L9 9M14 -5L14 12", ink, 2.8);
}
Drawing Calendar() {
  return Rect(-18, -14, 36, 32, 5, white, ink, iconEdge) +
         Path("M-16 -9Q-16 -12 -13 -12L13 -12Q16 -12 16 -9L16 -4L-16 -4Z", "#f4515f") +
         Stroke("M-9 -19L-9 -12M9 -19L9 -12", 2.6) + Line("M-7 6L-1 12L9 1", "#12855a", 4.4);
}

const std::vector<std::pair<std::string, std::function<Drawing()>>> icons = {
    {"Play", [] { return Shape("M-10 -16C-10 -19 -7 -20 -4 -18L16 -3C18 -1 18 1 16 3L-4 18C-7 20 -10 19 -10 16Z"); }},
    {"Pause",
     [] {
       return Rect(-15, -17, 11, 34, 3.5, white, ink, iconEdge) + Rect(4, -17, 11, 34, 3.5, white, ink, iconEdge);
     }},
    {"Back", [] { return Stroke("M6 -17L-12 0L6 17", 8.4); }},
    {"Next", [] { return Stroke("M-6 -17L12 0L-6 17", 8.4); }},
    {"Up", [] { return Stroke("M-17 6L0 -12L17 6", 8.4); }},
    {"Down", [] { return Stroke("M-17 -6L0 12L17 -6", 8.4); }},
    {"Close", [] { return Stroke("M-12 -12L12 12M12 -12L-12 12", 8.4); }},
    {"Plus", [] { return Stroke("M0 -13L0 13M-13 0L13 0", 8.4); }},
    {"Check", [] { return Stroke("M-14 1L-4 12L15 -11", 8.4); }},
    {"FullScreen",
     [] { return Stroke("M-17 -6L-17 -17L-6 -17M6 -17L17 -17L17 -6M17 6L17 17L6 17M-6 17L-17 17L-17 6"); }},
    {"Window", [] { return Stroke("M-7 -18L-7 -7L-18 -7M7 -18L7 -7L18 -7M18 7L7 7L7 18M-18 7L-7 7L-7 18"); }},
    {"Gear", Gear},
    {"Sound", Sound},
    {"SoundOff", [] { return Off(Sound()); }},
    {"Music", Music},
    {"MusicOff", [] { return Off(Music()); }},
    {"Home", Home},
    {"Redo", Redo},
    {"Lock", Lock},
    {"Cup", Cup},
    {"Cart", Cart},
    {"Gift", Gift},
    {"Friends", Friends},
    {"Player", Player},
    {"Info", Info},
    {"Help", Help},
    {"Chat", Chat},
    {"Star", StarIcon},
    {"World", World},
    {"Heart", Heart},
    {"Pearl", PearlCoin},
    {"Shell", ShellCoin},
    {"Mussel", Mussel},
    {"Gem", Gem},
    {"Puzzle", Puzzle},
    {"Extreme", Extreme},
    {"Ink", InkDrop},
    {"Clock", Clock},
    {"Pen", Pen},
    {"Brush", Brush},
    {"Stats", Stats},
    {"Mail", Mail},
    {"Door", Door},
    {"Bolt", Bolt},
    {"Crown", Crown},
    {"Shield", Shield},
    {"Fist", Fist},
    {"Swift", Swift},
    {"Anchor", Anchor},
    {"Barbell", Barbell},
    {"Scales", Scales},
    {"Horns", Horns},
    {"Mask", Mask},
    {"Share", Share},
    {"Camera", Camera},
    {"Languages", Languages},
    {"Signal3", [] { return Signal("#7ff0a0"); }},
    {"Signal0", [] { return Off(Signal("#56639f")); }},
    {"Cloud", Cloud},
    {"CloudFailed", CloudFailed},
    {"Trash", Trash},
    {"Swap", Swap},
    {"Target", Target},
    {"Hand", Hand},
    {"Film", Film},
    {"NoFilm", [] { return Film() + Stroke("M-19 17L19 -17", 6, "#ff6a7c"); }},
    {"Book", Book},
    {"News", News},
    {"Calendar", Calendar},
};
}  // namespace

Drawing Icon(std::string_view name) {
  for (const auto& [known, draw] : icons)
    if (known == name) return draw();
  throw std::runtime_error("There is no icon called " + std::string(name));
}

std::vector<std::string> IconNames() {
  std::vector<std::string> names;
  for (const auto& icon : icons) names.push_back(icon.first);
  return names;
}

PictureGroup IconPictures() {
  PictureGroup group{.name = "icons"};
  for (const std::string& name : IconNames())
    group.pictures.push_back({"Icons/" + name, Frame::Around(27, 27), [name] { return Icon(name); }});
  return group;
}
