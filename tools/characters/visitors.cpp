#include "tools/characters/wardrobe.h"

// The hull of a flying saucer, with coloured lamps.
static Drawing Saucer(const std::vector<Tone>& hull, Tone lamp, Tone otherLamp) {
  return OutlinedShape(
             "M-162 -46C-120 -74 120 -74 162 -46C170 -36 164 -28 150 -24C110 -8 60 -2 0 -2C-60 -2 -110 -8 -150 "
             "-24C-164 -28 -170 -36 -162 -46Z",
             VerticalGradient(hull), 5) +
         Line("M-140 -48C-90 -64 90 -64 140 -48", "#fff", 5).Faded(0.7) +
         Line("M-158 -36C-100 -18 100 -18 158 -36", ink, 3.4) +
         DrawForEach(
             [&](double x, double y, Tone c) {
               return Circle(x, y, 8.6, c, ink, 3.6) + Circle(x - 2.6, y - 3, 2.4, "#fff");
             },
             {{-112, -33, lamp}, {-60, -24, otherLamp}, {0, -21, lamp}, {60, -24, otherLamp}, {112, -33, lamp}});
}

static Drawing GlassDome() {
  Paint glass = Linear(0, -260, 0, -60, {{0, "#e6ffff", 0.5}, {0.5, "#9ff2ff", 0.12}, {1, "#9ff2ff", 0.3}});
  return Path("M-112 -56C-124 -170 -80 -252 0 -252C80 -252 124 -170 112 -56Z", glass) +
         Line("M-112 -56C-124 -170 -80 -252 0 -252C80 -252 124 -170 112 -56", ink, 9) +
         Line("M-112 -56C-124 -170 -80 -252 0 -252C80 -252 124 -170 112 -56", "#d6fcff", 4) +
         Line("M-94 -120C-94 -172 -72 -212 -42 -228", "#fff", 9).Faded(0.85) + Circle(-96, -98, 5, "#fff");
}

// Creates a fighter in a flying saucer. Head and fins are smaller than other squids', to fit under a glass dome.
static Fighter Visitor(CharacterNameID id, const char* voice, Tone skin, Tone iris, const Drawing& horns,
                       const Drawing& ship) {
  return {.id = id,
          .voice = voice,
          .body = Build::Squid,
          .skin = skin,
          .iris = iris,
          .size = {0.96f, 0.96f},
          .armBack = {80, 80},
          .armFront = {-80, -80},
          .rest = {{Part::FinBack, {0, 8, 8, 0.8, 0.8}},
                   {Part::FinFront, {0, -8, 8, 0.8, 0.8}},
                   {Part::Head, {0, 0, -6, 0.88, 0.88}}},
          .hat = horns,
          .over = ship};
}

static Fighter Ufa() {
  auto feeler = [&](double sx) {
    return OutlinedLine(SvgText("M", 10 * sx - 5, -206, "q", 6 * sx, -14, " ", 18 * sx, -22), "#b4ec5a", 4, 6) +
           Circle(28 * sx - 5, -230, 7, "#ff6f9f", ink, 3.6);
  };
  Fighter ufa = Visitor(CharacterNameID::SPECIAL_UFA, "ufa", "#b4ec5a", "#8a3fe0", feeler(1) + feeler(-1),
                        GlassDome() + Saucer({"#e9f2ff", "#8ea2d8"}, "#ffe34d", "#ff6f9f"));
  ufa.eyes = Eye::Wide, ufa.mouth = Mouth::O;
  ufa.battleSize = 0.86;
  return ufa;
}

// Ufa again, with a repaired ship that has spikes instead of the glass dome.
static Fighter ShinUfa() {
  Paint shine = VerticalGradient({"#fff6b0", "#ffb91f", "#d9541f"});
  auto spike = [&](double a, double h) {
    return OutlinedShape(SvgText("M-13 0L0 ", -h, "L13 0Z"), shine, 4.6).At(-5, -178, a);
  };
  Drawing crest =
      DrawForEach([&](double a, double h) { return spike(a, h); },
                  {{-66, 66}, {66, 66}, {-34, 84}, {34, 84}, {0, 104}}) +
      OutlinedShape("M-50 -150C-46 -186 -26 -202 -5 -202C18 -202 40 -186 45 -150C20 -164 -24 -164 -50 -150Z", shine,
                    4.8) +
      Circle(-2, -178, 10, "#ff3f6e", ink, 4) + Circle(-5, -181, 3, "#fff");
  auto wing = [&](double sx) {
    return (OutlinedShape(
                "M96 -46C126 -90 168 -116 206 -166C204 -132 196 -112 184 -96L204 -100C190 -70 176 -58 160 -48L176 "
                "-46C160 -34 130 -30 104 -32Z",
                shine, 5) +
            Line("M120 -54C144 -78 166 -98 184 -122", "#fffbe0", 4.4))
        .Scaled(sx, 1);
  };
  Fighter ufa = Visitor(CharacterNameID::SPECIAL_SHIN_UFA, "shin-ufa", "#ff5fd0", "#ff7a1e", crest,
                        wing(1) + wing(-1) + Saucer({"#7a5cf0", "#2b1a78"}, "#ffe34d", "#43e5ff"));
  ufa.eyes = Eye::Fierce, ufa.mouth = Mouth::Laugh, ufa.blush = false;
  ufa.hatSway = 0, ufa.battleSize = 0.8;
  return ufa;
}

// A mermaid with long hair.
static Fighter Orvelle() {
  Paint moon = VerticalGradient({"#fff4fb", "#b9a2ff", "#5a41c4"});
  Drawing wave =
      OutlinedShape(
          "M-10 -222C-84 -232 -134 -190 -126 -140C-120 -104 -150 -96 -168 -112C-164 -76 -138 -62 -112 -68C-118 -40 "
          "-140 -34 -156 -40C-140 -10 -96 -8 -70 -34C-40 -60 -40 -90 -44 -120L60 -130C66 -96 80 -74 104 -66C92 -56 84 "
          "-56 74 -58C92 -34 122 -38 136 -58C120 -60 112 -70 112 -84C124 -82 132 -88 138 -98C104 -104 104 -140 92 "
          "-170C76 -208 36 -226 -10 -222Z",
          moon, 5) +
      Line("M-100 -176C-112 -140 -106 -112 -124 -96M-78 -90C-82 -60 -100 -40 -118 -32M90 -130C92 -110 102 -100 114 -94",
           "#ffffff", 5)
          .Faded(0.7);
  Drawing bangs = OutlinedShape(
                      "M-74 -128C-88 -180 -50 -220 0 -220C50 -220 82 -186 72 -132C66 -156 48 -172 26 -178C18 -158 -18 "
                      "-152 -44 -158C-60 -152 -70 -142 -74 -128Z",
                      moon, 4.8) +
                  Line("M-52 -176C-40 -196 -16 -206 6 -206M36 -194C50 -186 58 -172 62 -158", "#ffffff", 5).Faded(0.85);
  Drawing comb = (OutlinedShape("M0 10L-22 -12L-12 -14L-18 -36L-4 -24L0 -46L4 -24L18 -36L12 -14L22 -12Z", Gold(), 4.4) +
                  Circle(0, -8, 6, "#fffdf6", ink, 3))
                     .At(-40, -196, -24);
  Drawing top = OutlinedShape("M-26 -80C-36 -66 -38 -52 -36 -42C-18 -32 18 -32 38 -42C40 -52 38 -66 28 -80Z",
                              VerticalGradient({"#fff0b8", "#f0a032"}), 4.6) +
                Line("M-18 -72L-20 -42M-6 -74L-6 -38M8 -74L8 -38M20 -72L22 -42", "#a85a10", 3).Faded(0.6) +
                DrawForEach([&](double x, double y) { return Circle(x, y, 4.8, "#fffdf6", ink, 2.6); },
                            {{-30, -42}, {-18, -37}, {-6, -34}, {7, -34}, {19, -37}, {31, -42}});
  Drawing horn =
      (OutlinedShape("M-6 10C-26 4 -40 -24 -30 -50C-18 -80 28 -88 52 -62C36 -58 34 -50 38 -42C24 -44 18 -34 20 "
                     "-24C10 -24 6 -14 8 -4C6 4 0 10 -6 10Z",
                     VerticalGradient({"#e8fff8", "#7fe0d0", "#2a9aa8"}), 5) +
       Line("M-22 -26C-8 -30 4 -40 14 -56M-18 -10C-8 -14 0 -20 6 -28", "#1a6f80", 3.6).Faded(0.7) +
       Line("M-22 -46C-14 -62 4 -70 20 -68", "#fff", 5))
          .At(2, 0, 12);
  return {.id = CharacterNameID::SPECIAL_MERMAID_ORVELLE,
          .voice = "orvelle",
          .body = Build::Mermaid,
          .skin = "#7fe8c0",
          .iris = "#8a3fe0",
          .brows = "#5a41c4",
          .lashes = true,
          .tail = "#ff8fb3",
          .size = {0.97, 0.98},
          .eyes = Eye::Soft,
          .mouth = Mouth::Smile,
          .armBack = {74, -130},
          .armFront = {-84, -62, 146},
          .back = wave,
          .torso = top,
          .hair = bangs,
          .hat = comb,
          .propFront = horn,
          .hatSway = 0.2,
          .backSway = 0.5,
          .battleSize = 0.92};
}

// A mechanical shark.
static Fighter IronShark() {
  auto tooth = [](double height, double lean) {
    return [=](double x, double y) {
      return Path(SvgText("M", x - 7.5, y, "L", x + lean, y + height, "L", x + 7.5, y, "Z"), white, ink, 2.8);
    };
  };
  Drawing jaw = Path("M94 -128C62 -122 26 -124 -6 -134C-4 -106 22 -86 50 -86C76 -86 92 -104 94 -128Z", "#5e0f34") +
                Circle(44, -98, 15, "#ff7a2e").Faded(0.8) + Circle(44, -98, 8, "#ffe98a") +
                DrawForEach(tooth(17, 1), {{6, -130}, {22, -127}, {38, -125}, {54, -124.6}, {70, -125.4}, {85, -127}}) +
                DrawForEach(tooth(-13, 0), {{16, -97}, {31, -90}, {47, -87}, {63, -89}, {78, -97}}) +
                Line("M94 -128C62 -122 26 -124 -6 -134C-4 -106 22 -86 50 -86C76 -86 92 -104 94 -128Z", ink, 5);
  Drawing seams =
      Line("M-34 -204C-48 -168 -46 -118 -26 -80M24 -209C20 -196 20 -186 24 -178", "#4a5a86", 3.6).Faded(0.75) +
      DrawForEach(
          [&](double x, double y) { return Circle(x, y, 3.4, "#f2f8ff", ink, 2); },
          {{-46, -186}, {-54, -160}, {-54, -132}, {-46, -106}, {-22, -192}, {-34, -164}, {-34, -136}, {-28, -110}}) +
      Line("M-76 -146L-64 -142M-78 -134L-66 -130M-76 -122L-65 -118", "#35406e", 5);
  Drawing boiler = OutlinedShape("M-46 -84C-62 -66 -68 -44 -62 -26C-36 -10 36 -10 62 -26C68 -44 62 -66 48 -84Z",
                                 VerticalGradient({"#dfe8f5", "#6f83a8"}), 5) +
                   Line("M-60 -50C-30 -38 30 -38 60 -50", "#4a5a86", 3.4) +
                   DrawForEach([&](double x, double y) { return Circle(x, y, 3.6, "#fff", ink, 2.2); },
                               {{-48, -66}, {-54, -34}, {48, -66}, {54, -34}}) +
                   Circle(2, -44, 20, Brass(), ink, 4.6) + Circle(2, -44, 13.5, "#fffaf0", ink, 3) +
                   Line("M2 -44L10 -52", "#e8324a", 4.4) + Line("M-7 -40L-5 -41M-5 -51L-3 -49M9 -40L11 -39", ink, 2.4);
  Drawing claw = Rect(-13, -12, 26, 18, 4, Steel(), ink, 4.6) +
                 OutlinedShape("M-11 4C-34 10 -36 40 -12 54C-16 40 -10 30 0 26Z", Steel(), 4.8) +
                 OutlinedShape("M11 4C34 10 36 40 12 54C16 40 10 30 0 26Z", Steel(), 4.8) +
                 Circle(0, 9, 8, "#e8324a", ink, 3.8);
  Drawing pipes = DrawForEach(
                      [&](double x, double y) {
                        return OutlinedLine(SvgText("M", x, -60, "L", x - 10, y), "#7f93b8", 12, 9) +
                               Ellipse(x - 10, y - 4, 11, 6, "#2b2f5e", ink, 4);
                      },
                      {{-92, -132}, {-72, -150}}) +
                  DrawForEach([&](double x, double y, double r) { return Circle(x, y, r, "#e6ecff", ink, 4); },
                              {{-112, -158, 11}, {-128, -180, 15}});
  return {.id = CharacterNameID::IRON_SHARK,
          .voice = "iron-shark",
          .body = Build::Shark,
          .skin = "#a9bdd6",
          .iris = "#ff2f4a",
          .blush = false,
          .tail = "#8fa5c4",
          .size = {1.06, 1.02},
          .eyes = Eye::Angry,
          .mouth = Mouth::None,
          .armBack = {84, 56},
          .armFront = {-62, -22},
          .back = pipes,
          .torso = boiler,
          .hair = seams,
          .face = jaw,
          .glove = claw,
          .battleSize = 0.88};
}

std::vector<Fighter> Visitors() { return {Ufa(), ShinUfa(), Orvelle(), IronShark()}; }
