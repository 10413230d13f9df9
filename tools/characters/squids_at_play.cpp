/*
 * Builds six squid characters as vector drawings and hands them out in one list. One function per
 * character joins shapes and lines with +, where a later term is painted over an earlier one, and
 * then puts the finished drawings into the slots of a Fighter beside its colours, face and arm
 * settings. These functions share no state, so what matters is the order of terms inside a sum and
 * that a paint or part exists before the drawing that uses it. In the coordinates y grows
 * downwards, so hats sit near y -200 and hems near y 0.
 */
#include "tools/characters/wardrobe.h"

static Fighter Princess() {
  Paint satin = BoxLinear(0, 0, 0, 1, {{0, "#fff4fb"}, {0.3, "#ffc9ea"}, {1, "#e26ad0"}});
  Paint velvet = VerticalGradient({"#c98bff", "#8a43d6"});
  // The cape must follow the skirt and its fold lines: it starts at y -80, just above the skirt's
  // top edge at -78, and covers that edge and the upper ends of the folds. Faded binds tighter
  // than +, so it lightens the fold lines alone.
  Drawing dress =
      OutlinedShape(
          "M-24 -78C-40 -62 -60 -40 -76 -16C-72 -6 -62 -6 -56 -13C-50 -2 -36 -2 -30 -11C-22 0 -8 0 -1 -10C8 0 22 0 29 "
          "-11C36 -2 50 -2 56 -13C62 -6 72 -6 76 -16C60 -40 40 -62 24 -78Z",
          satin, 5) +
      Line("M-14 -76C-30 -52 -44 -32 -52 -18M0 -76C-2 -50 -2 -32 -1 -16M14 -76C30 -52 44 -32 52 -18", "#d45cc4", 3)
          .Faded(0.55) +
      OutlinedShape(
          "M-24 -80C-34 -66 -44 -56 -54 -46C-48 -38 -40 -40 -35 -46C-30 -38 -20 -38 -16 -45C-10 -37 8 -37 14 -45C20 "
          "-38 30 -38 35 -46C40 -40 48 -38 54 -46C44 -56 34 -66 24 -80Z",
          velvet, 4.4) +
      Circle(0, -58, 6.5, Gold(), ink, 3.2) + Circle(-1.6, -60, 2, "#fff");
  Drawing crown = (OutlinedShape("M-24 0L-31 -30L-15 -17L0 -40L15 -17L31 -30L24 0C10 6 -10 6 -24 0Z", Gold(), 4.6) +
                   Line("M-21 -5C-9 0 9 0 21 -5", deepGold, 3) + Circle(0, -39, 5.5, "#ff5d9e", ink, 3.2) +
                   Circle(-31, -30, 4.2, "#7fe9ff", ink, 3) + Circle(31, -30, 4.2, "#7fe9ff", ink, 3) +
                   Circle(0, -11, 5, "#ff5d9e", ink, 2.6))
                      .At(-9, -200, -8);
  const char* star = "M0 -17L5 -6L17 -5L8 3L11 15L0 9L-11 15L-8 3L-17 -5L-5 -6Z";
  // The shaft is stroked in ink at 9 and in a pale tone at 4, which leaves a rim of (9 - 4) / 2 =
  // 2.5 on either side. The star is scaled by 1.15 and moved up 56, so its lower notch at local y
  // 9 lands at 9 * 1.15 - 56 = -45.65, close to the shaft's end at -44. Change scale and offset
  // together or the two come apart.
  Drawing wand = Line("M0 12L0 -44", ink, 9) + Line("M0 12L0 -44", "#fff1fa", 4) +
                 (OutlinedShape(star, Gold(), 4.6) + Path("M-1 -10L2 -4L-4 -2Z", "#fffbe0")).At(0, -56, 0, 1.15);
  Drawing pearls = DrawForEach([&](double x, double y) { return Circle(x, y, 5, "#fffdf6", ink, 2.8); },
                               {{-25, -74}, {-15, -69}, {-5, -67}, {6, -67}, {16, -69}, {26, -74}});
  // Designated initializers must follow the order in which Fighter declares its members, so a new
  // entry cannot go just anywhere in this list. Fields left out keep Fighter's defaults. The
  // sleeve takes the same velvet as the cape, so both change with one gradient.
  return {.id = CharacterNameID::IKA_PRINCESS,
          .voice = "princess",
          .body = Build::Squid,
          .skin = "#ff93bd",
          .iris = "#7b4be0",
          .lashes = true,
          .size = {0.94, 0.98},
          .eyes = Eye::Open,
          .mouth = Mouth::Smile,
          .armBack = squidHandOnHip,
          .armFront = squidHandUp,
          .sleeve = {velvet},
          .torso = dress,
          .hat = crown,
          .neck = pearls,
          .propFront = wand};
}

static Fighter Cowboy() {
  Paint felt = VerticalGradient({"#c98046", "#7c3f22"});
  // The red band is a plain Path with no outline, so a separate ink line retraces its upper edge.
  // Its lower edge needs none, because the brim comes later and covers it. The final At applies to
  // the whole bracket and tilts crown, band and brim as one.
  Drawing hat =
      (OutlinedShape("M-40 2C-46 -32 -42 -62 -24 -66C-13 -68 -7 -58 0 -57C8 -60 18 -70 30 -60C42 -48 40 -22 38 2Z",
                     felt, 5) +
       Line("M-30 -52C-34 -38 -34 -22 -32 -12", "#eab07a", 5).Faded(0.8) +
       Line("M-3 -56C-6 -46 -6 -38 -3 -30", "#5e2c1c", 4).Faded(0.6) +
       Path("M-41 -12C-20 -4 20 -4 39 -12L38 3C16 10 -18 10 -40 3Z", "#e8324a") +
       Line("M-41 -12C-20 -4 20 -4 39 -12", ink, 3.4) +
       OutlinedShape(
           "M-92 -14C-84 10 -50 22 -2 22C48 22 80 8 88 -18C91 -28 81 -32 73 -25C54 -8 30 0 -2 0C-38 0 -60 -8 -77 "
           "-23C-85 -29 -95 -25 -92 -14Z",
           felt, 5) +
       Line("M-80 -12C-64 4 -36 11 -4 11", "#eab07a", 5).Faded(0.8))
          .At(-4, -176, -7);
  Drawing vest =
      OutlinedShape("M-28 -80C-36 -64 -42 -50 -45 -36C-34 -30 -22 -29 -14 -32L-8 -78Z", "#7c4a2b", 4.6) +
      OutlinedShape("M28 -80C36 -64 42 -50 45 -36C34 -30 22 -29 14 -32L8 -78Z", "#93592f", 4.6) +
      OutlinedShape("M0 -10L3 -3.5L10 -3L5 2L6.5 9L0 5.5L-6.5 9L-5 2L-10 -3L-3 -3.5Z", Gold(), 3).At(28, -50);
  Drawing scarf = OutlinedShape(
                      "M-32 -80C-16 -70 18 -70 33 -80C34 -74 30 -69 24 -66L6 -44C2 -40 -3 -40 -6 -45L-22 -66C-29 -69 "
                      "-33 -74 -32 -80Z",
                      Scarlet(), 4.6) +
                  DrawForEach([&](double x, double y) { return Circle(x, y, 2.3, "#fff").Faded(0.9); },
                              {{-14, -68}, {0, -66}, {14, -68}, {-4, -55}, {7, -57}});
  const char* a =
      "M0 14C-6 -10 12 -40 16 -80C20 -120 12 -150 -10 -164C-40 -182 -150 -180 -150 -160C-150 -142 -40 -140 -8 -158";
  // All three strokes follow the same path, so the rope's course is edited in one place. Ink at 10
  // under tan at 5 leaves a 2.5 rim, and the dashed 1.8 line marks the twist along the middle.
  // Wider strokes must come first, or they would hide the narrower ones.
  Drawing lasso = Line(a, ink, 10) + Line(a, "#f7cf8c", 5) + Line(a, "#c98a45", 1.8).Dashed(3, 5);
  return {.id = CharacterNameID::IKA_COWBOY,
          .voice = "cowboy",
          .body = Build::Squid,
          .skin = "#ff9147",
          .iris = "#2f9e6b",
          .brows = "#8a3f1d",
          .eyes = Eye::Sly,
          .mouth = Mouth::Smirk,
          .armBack = {74, -140},
          .armFront = {-96, -60, 156},
          .rest = {{Part::FinBack, {-22, 4, 10, 0.95, 0.86}}, {Part::FinFront, {20, -4, 10, 0.95, 0.86}}},
          .torso = vest,
          .hat = hat,
          .neck = scarf,
          .propFront = lasso,
          .hatSway = 1,
          .prop = Fighter::Leaves};
}

static Fighter Boxer() {
  Drawing shorts =
      OutlinedShape(
          "M-38 -56C-44 -40 -50 -28 -54 -18C-38 -8 -14 -8 -2 -16L0 -26L2 -16C14 -8 38 -8 54 -18C50 -28 44 -40 38 -56Z",
          VerticalGradient({"#5a78ff", "#2c35b8"}), 4.8) +
      Line("M-44 -42L-52 -20M44 -42L52 -20", "#fff", 5) +
      OutlinedShape("M-37 -66C-16 -58 16 -58 37 -66L40 -50C18 -41 -18 -41 -40 -50Z", Gold(), 4.4) +
      Ellipse(0, -52, 13, 9.5, Gold(), ink, 4) +
      Path("M0 -58l2.4 4 4.6 .6-3.4 3 .8 4.6-4.4-2.2-4.4 2.2 .8-4.6-3.4-3 4.6-.6Z", "#fff");
  Paint leather = VerticalGradient({"#ff6a5e", "#e62a47", "#a80f3c"});
  // The cuff reaches down to y 2 and the leather starts at y 0, so the overlap closes the wrist
  // without a gap. The thumb is a shape of its own after the fist, which keeps its outline visible
  // against the same leather.
  Drawing glove =
      OutlinedShape("M-15 -12L15 -12L14 2L-14 2Z", Linen(), 4.6) +
      OutlinedShape("M-16 0C-30 4 -33 26 -26 38C-18 51 14 52 24 40C31 32 30 18 25 8C20 0 -4 -2 -16 0Z", leather, 5) +
      OutlinedShape("M14 2C26 -2 34 8 31 19C29 27 19 27 15 20Z", leather, 4.2) +
      Line("M-19 14C-20 24 -16 34 -9 38", "#ffb3a0", 5.5).Faded(0.85);
  // Both strips share the centre (-30, -150) and are turned by -38 and 52 degrees, 90 apart, so
  // they cross at a right angle. Move both positions together to keep the cross. The drawing goes
  // into the hat slot, which is why the hat's sway is set to 0 below.
  Drawing plaster =
      (Rect(-12, -5, 24, 10, 4, "#ffe2bd", ink, 3) + Circle(-2.5, 0, 1.2, "#c98a5a") + Circle(2.5, 0, 1.2, "#c98a5a"))
          .At(-30, -150, -38) +
      Rect(-12, -5, 24, 10, 4, "#ffe2bd", ink, 3).At(-30, -150, 52);
  return {.id = CharacterNameID::IKA_BOXER,
          .voice = "boxer",
          .body = Build::Squid,
          .skin = "#f4583f",
          .iris = "#c2571b",
          .brows = "#8a1d35",
          .size = {1.05, 0.96},
          .eyes = Eye::Fierce,
          .mouth = Mouth::Teeth,
          .armBack = {92, 60, -20},
          .armFront = {-80, -70, 20},
          .torso = shorts,
          .hat = plaster,
          .glove = glove,
          .hatSway = 0};
}

static Fighter Punk() {
  // The gradient runs from (0, 1) to (0, 0), from the bottom of the shape upwards, the reverse of
  // the princess's satin. The first stop therefore colours the roots dark blue and the last one
  // the pale tips.
  Paint dye = BoxLinear(0, 1, 0, 0, {{0, "#2b5bff"}, {0.55, "#27c8ff"}, {1, "#e9fffb"}});
  Drawing mohawk =
      OutlinedShape(
          "M34 -172L62 -206L36 -204L48 -240L20 -222L16 -262L-8 -230L-30 -262L-36 -226L-68 -246L-62 -212L-94 -216L-66 "
          "-184L-44 -166C-36 -196 -22 -206 -8 -206C8 -204 22 -188 34 -172Z",
          dye, 5) +
      Line("M12 -244L8 -220M-28 -244L-22 -220M-60 -234L-46 -210M42 -226L26 -206M-80 -210L-58 -190", "#ffffff", 4)
          .Faded(0.75);
  Tone b = "#2e2a52";
  Drawing jacket = OutlinedShape("M-28 -82C-42 -66 -50 -50 -54 -34C-40 -26 -26 -26 -15 -30L-6 -78Z", b, 4.6) +
                   OutlinedShape("M28 -82C42 -66 50 -50 54 -34C40 -26 26 -26 15 -30L6 -78Z", "#3b3668", 4.6) +
                   Line("M-46 -44L-20 -38M46 -44L20 -38", "#8d88c9", 3) +
                   DrawForEach([&](double x, double y) { return Circle(x, y, 2.6, "#e8f0ff"); },
                               {{-40, -58}, {-32, -66}, {40, -58}, {32, -66}, {-36, -49}, {36, -49}});
  // The spike is drawn with its tip up at y -12, so a turn of 180 points it down: the middle one
  // at (1, -65) gets its tip at (1, -53). Angles above 180 lean left and those below lean right,
  // which fans the row out from 210 to 150 as x goes from -26 to 27. A new spike needs an angle to
  // suit its x.
  Drawing spikes = DrawForEach(
      [&](double x, double y, double r) { return OutlinedShape("M-4.5 1L0 -12L4.5 1Z", Steel(), 2.8).At(x, y, r); },
      {{-26, -70, 210}, {-13, -66, 192}, {1, -65, 180}, {15, -66, 168}, {27, -70, 150}});
  // The spikes come first in the sum so that the red band hides their bases.
  Drawing collar =
      spikes + OutlinedShape("M-33 -82C-15 -73 16 -73 33 -82L34 -72C16 -62 -16 -62 -34 -72Z", "#e8324a", 4);
  Drawing spraycan =
      (Rect(-11, -34, 22, 40, 4, "#17b6d8", ink, 4.4) + Rect(-11, -20, 22, 12, 0, "#fff") +
       Path("M-4 -17l9 6-9 0 7 -7Z", "#e8324a") + Rect(-7, -44, 14, 10, 3, "#e9f2ff", ink, 3.6) +
       Rect(-4, -51, 8, 8, 2, "#ff4d7a", ink, 3.2) +
       OutlinedShape("M10 -48C14 -56 22 -57 25 -52C32 -55 38 -48 34 -43C36 -37 28 -34 24 -38C18 -36 12 -41 10 -48Z",
                     "#ffe34d", 3))
          .Scaled(1.25, 1.25);
  // Each ring is an unfilled circle stroked in ink and then in a narrower gold, leaving rims of (8
  // - 3.6) / 2 = 2.2 and (7 - 3.2) / 2 = 1.9. The second ring is completed after the first, so
  // where they overlap its ink edge cuts across the first ring's gold and keeps the two apart.
  Drawing rings = Circle(-93, -158, 7, "none", ink, 8) + Circle(-93, -158, 7, "none", "#ffe27a", 3.6) +
                  Circle(-80, -147, 5.6, "none", ink, 7) + Circle(-80, -147, 5.6, "none", "#ffe27a", 3.2);
  return {.id = CharacterNameID::IKA_PUNK,
          .voice = "punk",
          .body = Build::Squid,
          .skin = "#ff5f9e",
          .iris = "#1aa7a0",
          .brows = "#7b124e",
          .size = {0.95, 1.03},
          .eyes = Eye::Angry,
          .mouth = Mouth::Smirk,
          .armBack = {74, -140},
          .armFront = {-74, -62, 136},
          .rest = {{Part::FinBack, {4, 0, 4}}},
          .sleeve = {"#3b3668", "#8d88c9"},
          .torso = jacket,
          .face = rings,
          .hat = mohawk,
          .neck = collar,
          .propFront = spraycan,
          .hatSway = 0.1,
          .battleSize = 0.95};
}

static Fighter Artist() {
  Paint felt = VerticalGradient({"#8f5bff", "#4a22a8"});
  Drawing beret =
      (OutlinedShape("M-40 7C-92 6 -106 -30 -78 -50C-44 -74 40 -74 68 -46C84 -28 66 0 40 6C14 13 -16 13 -40 7Z", felt,
                     5) +
       Line("M-74 -36C-52 -56 -8 -58 12 -56", "#c9a8ff", 6).Faded(0.8) +
       Line("M-38 0C-14 7 14 7 40 -1", "#2e1478", 5).Faded(0.7) + OutlinedLine("M-2 -64L4 -78", "#8f5bff", 5))
          .At(-12, -184, -13);
  Drawing smock = OutlinedShape("M-26 -80C-44 -60 -56 -40 -62 -18C-36 -4 36 -4 62 -18C56 -40 44 -60 26 -80Z",
                                VerticalGradient({"#e4f7ff", "#8fc4ee"}), 4.8) +
                  Line("M-34 -52L-44 -20M34 -52L44 -20M0 -52L0 -14", "#6a9fd0", 3).Faded(0.7) +
                  Path("M-30 -34C-22 -42 -12 -36 -16 -28C-10 -20 -24 -16 -28 -22C-38 -22 -38 -32 -30 -34Z", "#ff4d86") +
                  Path("M24 -40C32 -44 38 -36 33 -31C34 -24 22 -24 22 -30C16 -34 18 -40 24 -40Z", "#2fc24d") +
                  Circle(8, -24, 5, "#ffb91f");
  Drawing bow =
      OutlinedShape("M0 -70C-14 -88 -38 -86 -36 -70C-36 -56 -14 -56 0 -66C14 -56 36 -56 36 -70C38 -86 14 -88 0 -70Z",
                    Scarlet(), 4.4) +
      Circle(0, -69, 6.5, "#ff8a7a", ink, 3.4);
  // The moustache stroke and beard stand in for the mouth, which is set to None below. They are
  // centred near x 14 rather than 0, because the face looks to one side while the torso is centred
  // on 0.
  Drawing goatee = Path("M6 -72C10 -76 18 -76 22 -72C22 -64 17 -58 14 -54C11 -58 6 -64 6 -72Z", "#6b3a1e", ink, 3) +
                   Line("M-4 -95Q6 -101 13 -96Q20 -101 32 -97", "#6b3a1e", 4.6);
  Drawing brush =
      OutlinedLine("M0 40L0 -46", "#ffb45c", 7) + Line("M-2 34L-2 -40", "#ffe2ae", 2.4) +
      Rect(-11, -66, 22, 24, 3, Steel(), ink, 4.4) + Line("M-10 -54L10 -54", "#7f93b8", 2.6) +
      OutlinedShape("M-13 -66C-26 -90 -18 -112 4 -140C8 -118 28 -96 13 -66Z", "#ffe0b0", 4.8) +
      Path("M-19 -92C-18 -108 -8 -122 3 -135C7 -118 19 -106 19 -92C10 -100 6 -86 0 -92C-6 -100 -12 -86 -19 -92Z",
           "#ff3f8e") +
      Line("M-8 -100C-6 -108 -3 -114 0 -118", "#ffc0dc", 4);
  // Each paint blob carries its own colour as a third value, so adding a blob takes one more entry
  // in the list. The blobs follow the board in the sum, and the outer At tilts them with it.
  Drawing palette =
      (OutlinedShape("M-42 -4C-44 -30 -10 -38 14 -32C42 -26 46 6 26 22C16 30 8 16 -2 22C-18 32 -40 20 -42 -4Z",
                     "#d99a5b", 4.8) +
       DrawForEach([&](double x, double y, Tone c) { return Circle(x, y, 6, c, ink, 2.6); },
                   {{-28, -8, "#ff4d86"}, {-14, -20, "#ffcb1f"}, {5, -21, "#2fc24d"}, {22, -10, "#2a86ff"}}))
          .At(-4, 4, -20);
  return {.id = CharacterNameID::IKA_ARTIST,
          .voice = "artist",
          .body = Build::Squid,
          .skin = "#ffcf57",
          .iris = "#8a4fd8",
          .brows = "#6b3a1e",
          .size = {0.96, 1.02},
          .eyes = {Eye::Wide, Eye::Soft},
          .mouth = Mouth::None,
          .armBack = {88, 30, -118},
          .armFront = {-88, -58, 140},
          .rest = {{Part::FinBack, {-14, 2, 6}}, {Part::FinFront, {12, -2, 6}}},
          .sleeve = {"#cdeafc", "#6a9fd0"},
          .torso = smock,
          .face = goatee,
          .hat = beret,
          .neck = bow,
          .propBack = palette,
          .propFront = brush,
          .hatSway = 0.8};
}

static Fighter Hobo() {
  Drawing dots = DrawForEach([&](double x, double y) { return Circle(x, y, 4, "#fff"); },
                             {{-20, -6}, {2, -18}, {20, 4}, {-2, 14}, {-26, 16}, {14, 24}});
  // The pole is in body coordinates, while the bundle is drawn about its own origin and then hung
  // on it by At(-134, -172, 8). The knot at local (0, -30) lands near (-130, -202), and the pole
  // passes x -130 at about y -200. Move one and the other has to follow. The patch comes after the
  // dots, so it covers those it overlaps.
  Drawing sack =
      OutlinedLine("M92 -70L-140 -206", "#a8663a", 6.4) + Line("M80 -78L-124 -198", "#e0a268", 2) +
      (OutlinedShape(
           "M-8 -34C-20 -48 -34 -44 -36 -34C-28 -30 -18 -28 -10 -26ZM8 -34C20 -50 36 -46 38 -36C30 -30 20 -28 10 -26Z",
           "#ff6a5e", 4.4) +
       OutlinedShape("M-10 -30C-42 -22 -54 10 -40 32C-22 50 24 50 42 32C54 8 42 -22 10 -30C4 -34 -4 -34 -10 -30Z",
                     BallGradient({"#ff8a7a", "#e8324a", "#96113e"}), 5) +
       dots +
       (Rect(-13, -12, 26, 24, 3, "#ffd36a", ink, 3.6) +
        Line("M-13 -18L-13 -12M0 -18L0 -12M13 -18L13 -12M-13 18L-13 12M0 18L0 12M13 18L13 12", ink, 2.6))
           .At(12, 16, 12) +
       Line("M-34 2C-32 -8 -26 -14 -20 -17", "#ffd0c8", 5))
          .At(-134, -172, 8);
  Paint felt = VerticalGradient({"#7d8a6a", "#414d44"});
  Drawing hat =
      (OutlinedShape("M-31 4L-35 -40L30 -44L32 2Z", felt, 5) + Line("M-25 -32L-23 -14", "#b9c4a0", 5).Faded(0.8) +
       Path("M-32 -12C-12 -4 14 -4 32 -14L32 2C12 10 -14 10 -31 4Z", "#c4563a") +
       Line("M-32 -12C-12 -4 14 -4 32 -14", ink, 3.2) +
       OutlinedShape("M-36 -41C-20 -48 14 -50 30 -45C44 -54 52 -66 56 -78C34 -80 -6 -70 -28 -58Z", felt, 4.8) +
       OutlinedShape("M-58 0C-42 14 40 12 60 -5C52 18 -50 22 -58 0Z", felt, 5) +
       Rect(4, -36, 17, 16, 2, "#ffd36a", ink, 3.2).Turned(-8) +
       Line("M6 -40L6 -34M14 -41L14 -35M21 -30L26 -30M21 -23L26 -23", ink, 2.4) +
       OutlinedLine("M-22 -6C-26 -24 -30 -34 -40 -46", "#58b84a", 3.4, 5) +
       (Petals(5, 7, 6, "#fff", 2.8) + Circle(0, 0, 5, "#ffcb1f")).At(-42, -50))
          .At(-6, -184, -8);
  Drawing coat = OutlinedShape(
                     "M-28 -80C-46 -60 -58 -38 -62 -14L-48 -18L-40 -8L-28 -16L-14 -6L-2 -16L12 -6L26 -16L38 -8L48 "
                     "-18L62 -14C58 -38 46 -60 28 -80Z",
                     VerticalGradient({"#b98a5a", "#6e4a3a"}), 4.8) +
                 Line("M0 -72L0 -20", "#4e322a", 3.4) + Line("M-52 -40C-28 -30 28 -30 52 -40", "#f3dca0", 6.4) +
                 Line("M-8 -33L-16 -20M-6 -33L2 -22", "#f3dca0", 4) + Rect(20, -32, 16, 14, 2, "#5cb3d9", ink, 3) +
                 Rect(-42, -66, 13, 12, 2, "#e8685a", ink, 3);
  // These dots are spread about x 13, the middle of the turned face, and are listed by hand
  // instead of at random, so the drawing comes out the same on each call.
  Drawing stubble = DrawForEach(
      [&](double x, double y) { return Circle(x, y, 1.7, "#6b3a2a").Faded(0.8); },
      {{-14, -86}, {-8, -79}, {0, -76}, {9, -74}, {18, -74}, {27, -77}, {35, -81}, {40, -87}, {-2, -82}, {28, -83}});
  return {.id = CharacterNameID::IKA_HOBO,
          .voice = "hobo",
          .body = Build::Squid,
          .skin = "#f7a07c",
          .iris = "#5f8f3a",
          .brows = "#6b3a2a",
          .size = {1, 0.97},
          .eyes = {Eye::Soft, Eye::Happy},
          .mouth = Mouth::Smile,
          .armBack = {74, -140},
          .armFront = {-72, -66},
          .rest = {{Part::FinBack, {-30, 6, 14, 0.84, 0.8}}, {Part::FinFront, {14, -2, 6}}},
          .sleeve = {"#a5774e"},
          .back = sack,
          .torso = coat,
          .face = stubble,
          .hat = hat,
          .hatSway = 0.8,
          .backSway = 0.3};
}

// The characters come out in this written order, which need not match any order of their ids.
// Nothing is cached: each call builds all six again, so a caller that needs them repeatedly should
// keep the vector.
std::vector<Fighter> SquidsAtPlay() { return {Princess(), Cowboy(), Boxer(), Punk(), Artist(), Hobo()}; }
