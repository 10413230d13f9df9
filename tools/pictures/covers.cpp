// Record covers of the music that the shop sells. The names are those of the texts: Covers/DarkTide is the cover of
// LK.Music.DarkTide.
#include "tools/pictures/bubbles.h"
#include "tools/pictures/hud.h"
#include "tools/pictures/icons.h"
#include "tools/pictures/pictures.h"
#include "tools/pictures/scenery.h"

namespace {
Drawing Big(const char* icon, double x = 0, double y = 0, double turn = 0, double size = 2.2) {
  return Icon(icon).At(x, y, turn, size);
}
Drawing Sea(double y, Tone tone) {
  return Path(SvgText("M-80", y, "q13 -18 26 0t26 0t26 0t26 0t26 0t26 0t26 0V90H-80Z"), tone, ink, 5);
}
Drawing Hat() {  // wide-brimmed
  return Path("M-30 6C-28 -30 -16 -34 0 -27C16 -34 28 -30 30 6Z", "#c98a5a", ink, 5) +
         Path("M-58 -4C-40 14 40 14 58 -4C50 26 -50 26 -58 -4Z", "#a8643c", ink, 5) +
         Line("M-27 0Q0 9 27 0", "#f4515f", 7);
}
Drawing MagnifyingGlass() {
  return Line("M18 18L46 46", ink, 22) + Line("M18 18L46 46", "#c98a5a", 11) + Circle(-6, -6, 35, "#eafcff", ink, 6) +
         Circle(-6, -6, 13, "#2a86ff", ink, 5) + Circle(-6, -6, 5, ink) +
         Line("M-30 -12C-27 -24 -20 -30 -10 -32", white, 6);
}
Drawing PaintingOfASquid() {
  return Rect(-46, -48, 92, 92, 6, "#ffc93c", ink, 5) + Rect(-33, -35, 66, 66, 3, "#9ff2ff", ink, 4) +
         Spectator(true, "#ff7f8f", true).At(0, 18, 0, 0.9).ClippedTo("M-31 -33H31V29H-31Z");
}
Drawing SackOnAStick() {
  return Line("M-44 48L40 -36", ink, 15) + Line("M-44 48L40 -36", "#c98a5a", 7) +
         Path("M30 -34C62 -20 62 30 24 30C-14 30 -12 -18 18 -34L12 -46H38Z", "#f4515f", ink, 5) +
         Each(5, [](int i) { return Circle(8 + i * 9, i % 2 ? -6 : 12, 4.4, white); });
}
Drawing Keys() {  // of a harpsichord
  return Each(7, [](int i) { return Rect(-70 + i * 20, 20, 20, 60, 2, white, ink, 4); }) +
         Each(6, [](int i) { return i == 2 ? Drawing() : Rect(-56 + i * 20, 18, 12, 28, 2, ink); });
}
Drawing Violin() {
  return Rect(-5, -58, 10, 48, 3, "#4a2a18", ink, 4) +
         Path("M0 -16C22 -18 26 4 15 12C34 20 28 54 0 54C-28 54 -34 20 -15 12C-26 4 -22 -18 0 -16Z", "#e07a2e", ink,
              5) +
         Line("M0 -50V40", white, 3) + Line("M-14 18V32M14 18V32", ink, 4) + Line("M-52 34L46 -34", ink, 10) +
         Line("M-52 34L46 -34", "#ffe9b8", 4);
}
Drawing Maracas() {
  auto one = [](Tone tone) {
    return Line("M0 0V44", ink, 15) + Line("M0 0V44", "#e8b07a", 7) + Ellipse(0, -18, 21, 26, tone, ink, 5) +
           Line("M-17 -18L-8 -12L0 -20L8 -12L17 -18", white, 4.4);
  };
  return one("#2fc24d").At(-18, 0, -24) + one("#f5324f").At(18, 0, 24);
}
Drawing Record() {
  return Circle(0, 0, 24, ink) + Circle(0, 0, 17, "none", "#6c7cc9", 2) + Circle(0, 0, 9, "#ffcb1f") +
         Circle(0, 0, 2.6, ink);
}
Drawing Jukebox() {
  return Path("M-42 56V-10C-42 -66 42 -66 42 -10V56Z", "#f4515f", ink, 5) +
         Line("M-30 50V-10C-30 -50 30 -50 30 -10V50", "#ffe34d", 7) + Record().At(0, -8) +
         Each(3, [](int i) { return Rect(-20, 24 + i * 9, 40, 4, 2, ink); });
}
Drawing Carousel() {
  return Rect(-5, -4, 10, 52, 2, "#ffe34d", ink, 4) + Fish("#5cc4ff").At(-26, 20, 0, 0.62) +
         Fish("#ff8fa8").At(28, 26, 0, 0.62) + Rect(-48, 44, 96, 12, 5, "#8b5cf0", ink, 4) +
         Path("M0 -56L56 -12H-56Z", white, ink, 5) + Path("M0 -54L-20 -14H-50ZM0 -54L20 -14H-2Z", "#f4515f") +
         Path("M0 -56L56 -12H-56Z", "none", ink, 5);
}
Drawing Surfboard() {
  return Path("M0 -62C26 -30 26 30 0 58C-26 30 -26 -30 0 -62Z", "#ffe34d", ink, 5) + Line("M0 -50V46", "#f4515f", 8);
}
Drawing RubberDuck() {
  return Path(
             "M-48 2C-30 14 -18 10 -8 2C-26 -18 -16 -48 10 -46C34 -44 40 -18 24 -2C50 4 46 44 6 44C-30 44 -50 30 -48 "
             "2Z",
             "#ffcb1f", ink, 5) +
         Path("M28 -26L52 -20L30 -10Z", "#ff8a1e", ink, 4.4) + Circle(14, -26, 5.4, ink) +
         Circle(12.4, -27.6, 1.9, white) + Line("M-14 18C-4 30 12 28 18 16", "#e8830c", 5);
}
Drawing EightOfBubbles() {  // both rings share the bubble in the middle
  return Each(15, [](int i) {
    constexpr const char* colours[] = {"Red", "Yellow", "Blue", "Green"};
    const double turn = (i < 8 ? i : i - 7) * std::numbers::pi / 4, side = i < 8 ? -1 : 1;
    return Bubble(colours[i % 4]).At(std::sin(turn) * 27, side * (27 - std::cos(turn) * 27), 0, 0.33);
  });
}

const struct {
  const char* name;
  Tone high, low;
  std::function<Drawing()> motif;
} covers[] = {
    {"RoyalCalamity", "#ff9a8a", "#a90f3f", [] { return Big("Crown", 0, -10, -14) + Big("Bolt", 26, 34, 14, 1.4); }},
    {"DuskRider", "#ff8a5c", "#5b1db8", [] { return Circle(0, 8, 46, "#ffe34d") + Sea(46, "#3d2c86") + Hat(); }},
    {"CrypticPearls", "#c4b4ff", "#4a2aa8",
     [] { return Big("Pearl") + Text(0, 17, "?", {.size = 52, .fill = "#8b5cf0", .edge = white}); }},
    {"SinisterTechnology", "#7ff0a0", "#0d5a52",
     [] { return Big("Gear", 0, 0, 0, 2.5) + Circle(0, 0, 17, "#f5324f", ink, 5) + Circle(0, 0, 6, ink); }},
    {"SensationalEnigma", "#ffb0e0", "#8b1f9a", [] { return Big("Puzzle", -4, 4, -10) + Big("Star", 34, -32, 12, 1); }},
    {"SoothingStruggle", "#b4f77a", "#12855a", [] { return Big("Fist", -8, 8) + Big("Heart", 32, -30, 12, 1.1); }},
    {"DarkTide", "#4a5ab8", "#14103a",
     [] { return Circle(24, -28, 20, "#eafcff") + Sea(8, "#2f6bea") + Sea(34, "#1c3cc0"); }},
    {"BustlingMystery", "#ffd98a", "#b8602a", MagnifyingGlass},
    {"PraiseOctopia", "#fff08a", "#2f6bea", [] { return ClanBadge(Clan::Octopus).At(0, 0, 0, 0.82); }},
    {"StageSelect", "#9ff2ff", "#1660b4", [] { return Big("World", 0, 0, 0, 2.4); }},
    {"Gallery", "#d6b4ff", "#5b3a9a", PaintingOfASquid},
    {"MischievousWanderer", "#c4ecff", "#3a8a6a", SackOnAStick},
    {"RoyalFactor", "#fff08a", "#c4304c", [] { return Keys() + Big("Crown", 0, -18, 0, 1.7); }},
    {"LostInTranslation", "#9ff2ff", "#8b5cf0", [] { return Big("Languages"); }},
    {"BeatyFiddler", "#b4f77a", "#1c6a8a", Violin},
    {"SereneTrolling", "#c4ecff", "#2f6bea",
     [] { return Line("M48 -80V8C48 26 32 26 32 12", ink, 5) + Fish("#ff8a1e").At(-18, 8, -8, 1.05); }},
    {"BreathTakingBeauty", "#d0fff0", "#14809a",
     [] { return Big("Shell", 0, 4) + Starfish("#ffcb1f").At(34, -34, 0, 0.7); }},
    {"ProudHeritage", "#7ff0a0", "#1c3cc0", [] { return Big("Shield", 0, 0, 0, 2.4) + Big("Horns", 0, -2, 0, 1.2); }},
    {"LivelyVibe", "#ffe34d", "#ff6a2a", Maracas},
    {"StrangeJukebox", "#9ff2ff", "#4a2aa8", Jukebox},
    {"EccentricSprite", "#fff0c0", "#2fb0a0", Carousel},
    {"FunkyCephalopodia", "#ff9fd0", "#2fb0ea", [] { return Surfboard().At(0, -2, 24) + Sea(40, "#2f6bea"); }},
    {"MagnificentIdiot", "#c4ecff", "#5cc4ff", [] { return RubberDuck().At(0, -6) + Sea(40, "#2a86ff"); }},
    {"FigureOfEight", "#8fa0ff", "#2a2a96", EightOfBubbles},
};
}  // namespace

PictureGroup CoverPictures() {
  PictureGroup group{.name = "covers"};
  for (const auto& cover : covers)
    group.pictures.push_back({std::string("Covers/") + cover.name, Frame::Around(70, 70), [&cover] {
                                const std::string sleeve = RoundRectPath(-67, -67, 134, 134, 16);
                                return Path(sleeve, VerticalGradient({cover.high, cover.low})) +
                                       cover.motif().ClippedTo(sleeve) + Path(sleeve, "none", ink, 6);
                              }});
  group.pictures.push_back({"Covers/Record", Frame::Around(26, 26), Record});
  return group;
}
