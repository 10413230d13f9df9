/*
 * Builds seven squid characters, each with the clothes and tools of a job, and returns them as one
 * list. Every character function prepares paints and small helper lambdas, sums shapes into
 * drawings from back to front, and assigns those drawings to the slots of a Fighter. Worn pieces
 * are mostly placed in body coordinates, with y growing downwards, while hand props are drawn
 * about an origin of their own. Repeated items such as leaves, watches, curls and cups come from
 * lambdas that take a position, so their spacing is set by the numbers at the call.
 */
#include "tools/characters/wardrobe.h"

static Fighter Butcher() {
  // The second part of the stain path draws a dot as one arc of radius 4 that ends 0.1 to the
  // right of its start. That small step is needed, because SVG leaves out an arc whose two end
  // points are identical. Faded applies to the stains only. The last shape has the fill "none", so
  // it adds a waist string without covering the apron beneath it.
  Drawing apron =
      OutlinedShape("M-26 -80L-22 -62C-38 -46 -46 -32 -50 -16C-30 -4 30 -4 50 -16C46 -32 38 -46 22 -62L26 -80Z",
                    Linen(), 4.8) +
      Line("M-46 -26C-20 -16 20 -16 46 -26", "#9fb2dc", 3) +
      Path(
          "M8 -40C14 -46 22 -42 22 -36C28 -34 26 -26 20 -28C16 -22 8 -26 10 -32C4 -34 4 -38 8 -40ZM-26 -26a4 4 0 1 0 "
          ".1 0Z",
          "#4b2a8c")
          .Faded(0.75) +
      OutlinedShape("M-40 -46C-20 -38 20 -38 40 -46", "none", 3.4);
  Drawing cap = (OutlinedShape("M-38 4C-42 -14 -36 -30 -26 -34C-8 -40 20 -38 32 -30C40 -24 42 -10 40 4Z", Linen(), 5) +
                 Line("M-36 -8C-14 -2 18 -2 40 -8", "#e8324a", 6) + Line("M-24 -28C-28 -22 -29 -16 -28 -12", "#fff", 5))
                    .At(-6, -182, -9);
  Drawing cleaver =
      OutlinedShape("M-6 34C-8 38 8 38 6 34L6 -16L-6 -16Z", "#a8663a", 4.4) + Circle(0, 27, 1.8, "#ffe0b0") +
      (OutlinedShape(
           "M-11 -14L-11 -66C-11 -70 -8 -72 -4 -72L34 -66C42 -64 47 -58 47 -50C47 -36 44 -26 38 -14C30 -11 2 -11 -11 "
           "-14Z",
           Steel(), 5) +
       Path("M36 -19C41 -30 43 -40 43 -50C43 -56 39 -60 33 -61L30 -62C37 -50 37 -34 30 -17Z", "#ffffff").Faded(0.95) +
       Circle(-1, -61, 4.2, ink) + Line("M-4 -22L-4 -48", "#fff", 4.4))
          .Turned(6);
  Drawing moustache =
      Path("M13 -93C4 -100 -8 -96 -18 -84C-6 -82 6 -84 13 -89C20 -84 32 -82 42 -86C34 -97 22 -100 13 -93Z", "#6b2a22",
           ink, 3.6);
  // One link is drawn lying flat and then turned to follow a hanging curve. With y pointing down,
  // a positive angle lowers the right end, so the left link at 34 degrees slopes down to the
  // middle and the right one at -28 climbs again. Changing a link's position usually means
  // changing its angle too.
  Drawing sausages = DrawForEach(
      [&](double x, double y, double r) {
        return (OutlinedShape("M-11 0C-11 -8 11 -8 11 0C11 8 -11 8 -11 0Z", "#c9435a", 3.6) +
                Line("M-6 -2C-3 -4 3 -4 6 -2", "#ff9aa4", 2.4))
            .At(x, y, r);
      },
      {{-31, -76, 34}, {-14, -66, 14}, {7, -64, -4}, {27, -71, -28}});
  return {.id = CharacterNameID::IKA_BUTCHER,
          .voice = "butcher",
          .body = Build::Squid,
          .skin = "#ffb9a0",
          .iris = "#7c5a2a",
          .brows = "#6b2a22",
          .size = {1.07, 0.96},
          .eyes = Eye::Open,
          .mouth = Mouth::None,
          .armBack = squidHandOnHip,
          .armFront = squidHandUp,
          .rest = {{Part::FinBack, {-12, 2, 6}}, {Part::FinFront, {12, -2, 6}}},
          .torso = apron,
          .face = moustache,
          .hat = cap,
          .neck = sausages,
          .propFront = cleaver};
}

static Fighter Scientist() {
  Drawing coat = OutlinedShape("M-28 -82C-42 -62 -52 -40 -56 -14C-40 -5 -22 -5 -12 -10L-4 -74Z", Linen(), 4.8) +
                 OutlinedShape("M28 -82C42 -62 52 -40 56 -14C40 -5 22 -5 12 -10L4 -74Z", Linen(), 4.8) +
                 OutlinedShape("M-6 -78L0 -36L6 -78Z", "#1aa7a0", 3.6) + Rect(24, -46, 17, 15, 3, "#dfe7fb", ink, 3) +
                 Line("M29 -46L29 -54M35 -46L35 -52", "#e8324a", 3.6);
  Paint w = VerticalGradient({"#ffffff", "#b9c3ee"});
  Drawing hair = OutlinedShape(
                     "M-52 -132C-64 -142 -74 -136 -84 -142C-82 -130 -92 -128 -98 -120C-88 -116 -90 -104 -94 -96C-82 "
                     "-98 -78 -88 -76 -80C-66 -88 -58 -88 -50 -92C-56 -104 -56 -118 -52 -132Z",
                     w, 4.8) +
                 OutlinedShape(
                     "M52 -132C62 -142 70 -136 80 -142C80 -130 88 -128 92 -120C84 -116 86 -104 88 -96C80 -98 74 -88 72 "
                     "-82C64 -88 56 -88 50 -92C56 -104 56 -118 52 -132Z",
                     w, 4.8) +
                 Line("M-84 -128C-76 -126 -70 -120 -66 -112M82 -128C74 -126 70 -120 66 -112", "#9fb2dc", 3.4);
  Paint lens = BoxLinear(0, 0, 1, 1, {{0, "#d6fff4"}, {0.5, "#58e0c4"}, {1, "#168f95"}});
  // The strap comes first so that the frames cover its middle. The right eyepiece is slightly
  // smaller, 16 against 17 for the frame and 10.4 against 11 for the lens, in keeping with a head
  // turned to one side. Keep both sizes in step when resizing.
  Drawing goggles = Line("M-50 -154C-30 -166 26 -166 46 -152", ink, 13) +
                    Line("M-50 -154C-30 -166 26 -166 46 -152", "#7a4a2c", 6) +
                    Circle(-14, -164, 17, "#e9a23b", ink, 4.6) + Circle(-14, -164, 11, lens, ink, 3) +
                    Circle(22, -164, 16, "#e9a23b", ink, 4.6) + Circle(22, -164, 10.4, lens, ink, 3) +
                    Line("M-19 -170L-13 -173M17 -170L22 -173", "#fff", 3.6);
  // The liquid is painted over the glass, so it has to stay inside the glass outline. The base
  // lies at y 25 with a stroke of 4.6, whose inner edge is at 25 - 2.3 = 22.7, and the liquid
  // stops at 22.5. A thicker outline would need a smaller liquid shape, or the green would run
  // over the ink.
  Drawing flask =
      (OutlinedShape("M-7 -30L-7 -16L-24 12C-28 20 -24 25 -17 25L17 25C24 25 28 20 24 12L7 -16L7 -30Z", "#d9f6ff",
                     4.6) +
       Path("M-15 2L-22 13C-25 19 -22 22.5 -17 22.5L17 22.5C22 22.5 25 19 22 13L15 2C6 -3 -6 6 -15 2Z", "#7be03a") +
       Circle(-6, 12, 3.4, "#e9ffb8") + Circle(6, 8, 2.4, "#e9ffb8") + Circle(10, 16, 2.8, "#e9ffb8") +
       Rect(-10, -36, 20, 7, 3, "#fff", ink, 3.6) + Circle(4, -46, 5, "#b9f26a", ink, 3) +
       Circle(-6, -58, 7, "#b9f26a", ink, 3) + Circle(6, -70, 4, "#b9f26a", ink, 2.6))
          .At(4, -34, 0, 1.08);
  return {.id = CharacterNameID::IKA_SCIENTIST,
          .voice = "scientist",
          .body = Build::Squid,
          .skin = "#ffbe5c",
          .iris = "#2b7fd0",
          .brows = "#b9743a",
          .size = {0.92, 1.04},
          .eyes = {Eye::Wide, Eye::Open},
          .mouth = Mouth::Grin,
          .armBack = squidHandOnHip,
          .armFront = squidHandUp,
          .sleeve = {Linen()},
          .torso = coat,
          .hair = hair,
          .hat = goggles,
          .propFront = flask,
          .hatSway = 0.2};
}

static Fighter Commando() {
  // The outline width is divided by s because At scales strokes along with the shape: at s = 0.6
  // the width is 7, and 7 * 0.6 gives 4.2 again. Leaves of all sizes thus keep the same outline,
  // while the vein is not corrected and gets thinner with the leaf. s must not be 0.
  auto leaf = [&](double x, double y, double r, double s, Tone c) {
    return (OutlinedShape("M0 4C-17 -8 -17 -30 0 -48C17 -30 17 -8 0 4Z", c, 4.2 / s) +
            Line("M0 -2L0 -32", "#17502c", 2.6).Faded(0.6))
        .At(x, y, r, s);
  };
  Tone a = "#3f9a3c", b = "#6cc24a", c = "#2c7a3a";
  // The seven large leaves come before the helmet shell, which hides their stems, and their angles
  // run from -104 to 100 to form a fan around it. The two small leaves come after the shell and
  // lie on its front. A leaf moved across that point in the sum changes from behind to in front.
  Drawing helmet =
      (leaf(-46, -6, -104, 0.94, c) + leaf(-40, -26, -62, 1.04, a) + leaf(-20, -44, -30, 1.06, b) +
       leaf(4, -48, 2, 1.14, a) + leaf(26, -42, 32, 1.06, c) + leaf(44, -24, 62, 1.02, b) + leaf(48, -6, 100, 0.92, a) +
       OutlinedShape("M-54 4C-58 -34 -32 -56 -2 -56C30 -56 54 -34 50 4C20 14 -24 14 -54 4Z",
                     VerticalGradient({"#6d9a4a", "#355f38"}), 5) +
       Path("M-38 -22C-30 -36 -12 -34 -10 -24C-16 -14 -34 -8 -38 -22ZM12 -40C24 -42 34 -30 26 -24C16 -22 4 -32 12 "
            "-40ZM14 -8C26 -16 40 -10 38 0C28 6 14 2 14 -8Z",
            "#27502f")
           .Faded(0.8) +
       leaf(-22, -4, -24, 0.66, b) + leaf(20, -6, 26, 0.6, b) + Line("M-53 -2C-22 8 22 8 49 -2", "#24452b", 4.6))
          .At(-6, -172, -4);
  Drawing paint = Line("M-34 -92L-18 -88M-32 -82L-17 -79M42 -88L54 -92M42 -79L52 -82", "#27502f", 5.4);
  Drawing vest =
      OutlinedShape("M-28 -80C-42 -62 -50 -46 -54 -28C-34 -16 34 -16 54 -28C50 -46 42 -62 28 -80Z",
                    VerticalGradient({"#7fa653", "#42683a"}), 4.8) +
      Path(
          "M-36 -46C-24 -54 -14 -46 -20 -38C-28 -32 -42 -36 -36 -46ZM18 -60C30 -62 36 -50 28 -46C18 -44 12 -56 18 -60Z",
          "#35583a")
          .Faded(0.85) +
      Line("M-50 -32C-28 -22 28 -22 50 -32", "#6b4a2a", 7);
  // This gradient is given in the drawing's own units, from y -17 to 17, not as a share of each
  // shape's box. Barrel and flares differ in height, yet their bands line up: the stop at 0.4
  // falls at -17 + 0.4 * 34 = -3.4 in all of them.
  Paint tube = Linear(0, -17, 0, 17, {{0, "#b7d07a"}, {0.4, "#6c8f4a"}, {1, "#2f5038"}});
  // The warhead comes first, so the front flare covers its base: it starts at x 96 and the flare
  // reaches 102. The barrel ends at 88 and the flare begins at 84, which hides that joint as well.
  // The turn of -13 raises the front end, taking the tip from local (140, 0) to about (150,
  // -83.5).
  Drawing bazooka =
      (OutlinedShape("M96 -13C112 -13 128 -8 140 0C128 8 112 13 96 13Z", "#ff8a3d", 4.8) +
       Circle(116, -3, 4, "#fff", ink, 2.4) + Line("M126 5Q130 4 133 1", ink, 2.6) +
       OutlinedShape("M-88 -14L-112 -24L-112 24L-88 14Z", tube, 4.8) + Rect(-90, -15, 178, 30, 5, tube, ink, 5) +
       OutlinedShape("M84 -18L102 -25L102 25L84 18Z", tube, 4.8) + Line("M-78 -8L74 -8", "#e2f2a8", 4).Faded(0.8) +
       Rect(-44, -17, 12, 34, 2, "#f2c14a", ink, 3.6) + Rect(-26, -17, 6, 34, 1, "#f2c14a", ink, 3) +
       OutlinedShape("M34 -15L38 -31L50 -31L50 -15Z", Steel(), 4))
          .At(14, -52, -13);
  return {.id = CharacterNameID::IKA_COMMANDO,
          .voice = "commando",
          .body = Build::Squid,
          .skin = "#f0985a",
          .iris = "#3f8f3f",
          .brows = "#5e3a1e",
          .blush = false,
          .size = {1.05, 0.97},
          .eyes = Eye::Fierce,
          .mouth = Mouth::Teeth,
          .armBack = {74, -140},
          .armFront = {-56, -56},
          .rest = {{Part::FinBack, {-18, 4, 12, 0.9, 0.8}}, {Part::FinFront, {16, -4, 12, 0.9, 0.8}}},
          .sleeve = {"#5f8a46"},
          .torso = vest,
          .face = paint,
          .hat = helmet,
          .over = bazooka,
          .hatSway = 0.4};
}

static Fighter Salesman() {
  Paint straw = VerticalGradient({"#fff3c0", "#e8b64a"});
  Drawing boater =
      (OutlinedShape("M-34 2L-34 -30C-12 -36 14 -36 34 -30L34 2Z", straw, 5) +
       Path("M-33 -13C-10 -7 10 -7 33 -13L33 2L-33 2Z", "#2a86ff") + Line("M-33 -13C-10 -7 10 -7 33 -13", ink, 3.2) +
       Ellipse(0, 3, 62, 10, straw, ink, 5) + Line("M-50 1C-30 -4 -10 -5 6 -5", "#fff", 4))
          .At(-6, -178, -9);
  Drawing jacket = OutlinedShape("M-28 -80C-44 -62 -54 -42 -58 -20C-36 -8 36 -8 58 -20C54 -42 44 -62 28 -80Z",
                                 VerticalGradient({"#ffd84d", "#f09a2a"}), 4.8) +
                   Line(
                       "M-38 -60L-44 -18M-22 -70L-24 -13M22 -70L24 -13M38 -60L44 -18M-48 -48C-20 -38 20 -38 48 -48M-54 "
                       "-30C-24 -20 24 -20 54 -30",
                       "#d9482f", 3)
                       .Faded(0.75) +
                   OutlinedShape("M-14 -78L0 -34L14 -78Z", "#fff", 3.8) + Circle(0, -26, 3.4, ink);
  Drawing tie = OutlinedShape("M0 -68L-22 -80L-22 -56ZM0 -68L22 -80L22 -56Z", "#e8324a", 4.2) +
                Circle(0, -68, 5.4, "#ff8a7a", ink, 3.2);
  Drawing face =
      Line("M-6 -99Q5 -104 13 -99Q21 -104 34 -100", "#3a1d2e", 4.4) + Path("M19 -91l5 0 -.6 6 -4.4 .4Z", gold);
  // The x and y given here mark the top of the watch, not its centre, which lies 8 lower. The
  // strap runs from y - 14 to y + 1 and the case reaches up to y + 8 - 8.4 = y - 0.4, so the case,
  // painted later, covers the strap's end. Both hands start from the centre.
  auto watch = [&](double x, double y, Tone c) {
    return Line(SvgText("M", x, y - 14, "l0 15"), "#e9f2ff", 4.4) + Circle(x, y + 8, 8.4, c, ink, 3) +
           Circle(x, y + 8, 4.8, "#fff") + Line(SvgText("M", x, y + 8, "l0 -3M", x, y + 8, "l2.4 0"), ink, 1.8);
  };
  Paint leather = VerticalGradient({"#c9703a", "#7a3620"});
  // The tray is painted after the lid and the goods, so its outline stays whole in front of them.
  // Goods hung lower than y 0 would disappear behind it.
  Drawing suitcase =
      (OutlinedShape("M-52 -70C-52 -76 -48 -80 -42 -80L42 -80C48 -80 52 -76 52 -70L48 2L-48 2Z", leather, 5) +
       Path("M-43 -71L43 -71L40 -3L-40 -3Z", VerticalGradient({"#ff7ab0", "#a82a78"})) + watch(-26, -52, gold) +
       watch(-4, -48, "#7fe9ff") + watch(18, -52, "#b4f77a") +
       OutlinedShape("M29 -30L29 -42L37 -42L37 -30C43 -24 43 -8 40 -4L27 -4C23 -10 23 -24 29 -30Z", "#43d6b0", 3.4) +
       Rect(28, -48, 10, 6, 2, "#a8663a", ink, 2.8) +
       OutlinedShape("M-56 0L56 0L48 28C20 33 -20 33 -48 28Z", leather, 5) +
       Line("M-46 8C-20 12 20 12 46 8", "#f0a868", 4).Faded(0.8) + Rect(-34, 8, 12, 12, 2, Gold(), ink, 3) +
       Rect(22, 8, 12, 12, 2, Gold(), ink, 3))
          .At(102, -30, 5, 0.84);
  // The handle's curve peaks at the origin: halfway along, its y is (12 - 12 - 12 + 12) / 8 = 0.
  // The case therefore hangs below the point it is placed by. It is the version for battle, where
  // hidesOverInBattle turns off the large open case; set both fields together, or the two cases
  // could appear at once.
  Drawing closedCase = Line("M-12 12C-12 -4 12 -4 12 12", ink, 11) + Line("M-12 12C-12 -4 12 -4 12 12", "#f0a868", 4) +
                       Rect(-38, 11, 76, 50, 7, leather, ink, 5) + Line("M-28 20L10 20", "#f0a868", 4).Faded(0.8) +
                       Rect(-25, 28, 11, 12, 2, Gold(), ink, 3) + Rect(14, 28, 11, 12, 2, Gold(), ink, 3);
  return {.id = CharacterNameID::IKA_SALESMAN,
          .voice = "salesman",
          .body = Build::Squid,
          .skin = "#ff7d6b",
          .iris = "#1f8fb8",
          .brows = "#3a1d2e",
          .size = {0.95, 1.03},
          .eyes = {Eye::Sly, Eye::Wide},
          .mouth = Mouth::Grin,
          .armBack = {118, 30},
          .armFront = {-36, -54},
          .rest = {{Part::FinBack, {-10, 2, 5}}, {Part::FinFront, {10, -2, 5, 0.86, 0.86}}},
          .sleeve = {"#ffc23f"},
          .torso = jacket,
          .face = face,
          .hat = boater,
          .neck = tie,
          .over = suitcase,
          .hatSway = 0.8,
          .inBattle = closedCase,
          .hidesOverInBattle = true};
}

static Fighter SecretAgent() {
  Paint felt = VerticalGradient({"#7d7f9e", "#33365e"});
  Paint coatc = VerticalGradient({"#f2dca8", "#b08a58"});
  // The periscope comes first so that the crown of the hat hides the lower end of its pipe, which
  // starts at y -40, well below the crown's top edge. Being part of the hat drawing, it moves and
  // tilts with the hat.
  Drawing hat =
      (OutlinedLine("M20 -40L20 -82L38 -82", "#8fa0c4", 11, 9) + Line("M17 -42L17 -80", "#e2ecff", 3) +
       OutlinedShape("M34 -97L52 -100L52 -64L34 -67Z", Steel(), 4.6) + Ellipse(53, -82, 6, 17, "#58e0ff", ink, 4) +
       Line("M52 -90L53 -82", "#fff", 3) +
       OutlinedShape("M-46 2C-50 -34 -44 -56 -26 -60C-14 -62 -8 -54 0 -54C8 -54 18 -62 30 -56C46 -48 46 -28 42 2Z",
                     felt, 5) +
       Line("M-36 -44C-40 -32 -40 -22 -38 -12", "#b9bedd", 5).Faded(0.8) +
       Path("M-46 -14C-20 -4 20 -4 43 -14L43 3C18 11 -20 11 -46 3Z", "#1d1f45") +
       OutlinedShape("M-88 6C-60 -8 60 -10 90 2C70 24 40 24 0 24C-42 24 -70 26 -88 6Z", felt, 5) +
       Line("M-70 6C-40 -2 10 -4 40 -3", "#b9bedd", 4).Faded(0.7))
          .At(-4, -156, -5);
  Drawing coat = OutlinedShape("M-28 -80C-44 -60 -58 -34 -64 -8C-38 4 38 4 64 -8C58 -34 44 -60 28 -80Z", coatc, 4.8) +
                 Line("M2 -60L2 -4", "#8a6438", 3.4) +
                 DrawForEach([&](double x, double y) { return Circle(x, y, 3, "#6b4a2a"); },
                             {{-10, -54}, {14, -54}, {-10, -20}, {14, -20}}) +
                 Path("M-52 -42C-26 -32 26 -32 52 -42L55 -31C28 -20 -28 -20 -55 -31Z", "#8a6438") +
                 Rect(-9, -38, 17, 14, 3, Gold(), ink, 3.2);
  Drawing collar = OutlinedShape("M-6 -56C-34 -58 -50 -64 -58 -76L-76 -128C-56 -122 -40 -108 -30 -90Z", coatc, 5) +
                   OutlinedShape("M6 -56C34 -58 50 -64 58 -76L74 -128C56 -122 44 -108 36 -90Z", coatc, 5) +
                   Line("M-66 -116L-50 -80M64 -116L50 -80", "#8a6438", 3).Faded(0.7);
  Drawing shades = OutlinedShape(
                       "M-29 -128L12 -128C13 -110 6 -98 -8 -98C-22 -98 -30 -110 -29 -128ZM16 -128L48 -128C49 -110 43 "
                       "-99 31 -99C20 -99 14 -110 16 -128Z",
                       "#25234f", 4.4) +
                   Line("M-22 -121L-14 -121M-20 -114L-16 -114M22 -121L29 -121", "#a8c8ff", 4);
  return {.id = CharacterNameID::IKA_SECRET_AGENT,
          .voice = "secret-agent",
          .body = Build::Squid,
          .skin = "#ff9fa0",
          .iris = "#3a6bd0",
          .blush = false,
          .size = {0.93, 1.05},
          .eyes = Eye::None,
          .mouth = Mouth::Flat,
          .armBack = {74, -140},
          .armFront = {-30, -118},
          .rest = {{Part::FinBack, {-24, 6, 22, 0.9, 0.8}}, {Part::FinFront, {22, -6, 22, 0.9, 0.8}}},
          .sleeve = {coatc, "#8a6438"},
          .torso = coat,
          .face = shades,
          .hat = hat,
          .neck = collar,
          .hatSway = 1,
          .battleSize = 0.95};
}

static Fighter Senator() {
  auto curl = [&](double x, double y, double w, double h) {
    return Ellipse(x, y, w, h, Linen(), ink, 4.4) + Line(SvgText("M", x - 8, y + 1, "q6 -5 12 0"), "#9fb2dc", 3);
  };
  // The index i gives both side and row: odd values go right, even ones left, and i / 2 is an
  // integer division that yields the row. Row 2 sticks out furthest, so i = 4 and i = 5 give x -62
  // and 62 at y -74 - 2 * 21 = -116, while rows 0 and 4 are drawn in to 58. Rows are 21 apart and
  // a curl is 26 high, so neighbours overlap by 5. The cap of hair comes last to cover the inner
  // ends of the top curls.
  Drawing wig =
      Each(10,
           [&](int i) { return curl((i % 2 ? 1 : -1) * (62 - std::abs(i / 2 - 2) * 2), -74 - i / 2 * 21, 21, 13); }) +
      OutlinedShape(
          "M-52 -140C-74 -152 -72 -178 -54 -182C-56 -204 -34 -216 -20 -208C-8 -226 20 -222 24 -206C42 -212 58 -196 52 "
          "-180C68 -174 68 -150 50 -140C46 -152 40 -160 30 -164C10 -154 -20 -154 -34 -164C-44 -160 -50 -152 -52 -140Z",
          Linen(), 5) +
      Line(
          "M-44 -176C-38 -186 -28 -186 -24 -178M-16 -196C-8 -206 6 -204 10 -194M24 -186C34 -192 42 -186 42 -176M-14 "
          "-172C-4 -180 8 -180 14 -172",
          "#9fb2dc", 4);
  Drawing robe = OutlinedShape("M-30 -82C-56 -60 -74 -30 -82 -4C-44 8 44 8 82 -4C74 -30 56 -60 30 -82Z",
                               VerticalGradient({"#5a6be8", "#2b2480"}), 5) +
                 Line("M-46 -52C-56 -36 -62 -20 -64 -8M46 -52C56 -36 62 -20 64 -8", "#1d1a62", 4).Faded(0.6) +
                 OutlinedShape("M-34 -80L-10 -80L50 -6C40 0 28 2 16 2Z", Gold(), 4.4) +
                 (Circle(0, 0, 11, Scarlet(), ink, 3.6) +
                  Path("M0 -6l1.8 4 4.2 .4 -3.2 2.8 1 4.2 -3.8 -2.2 -3.8 2.2 1 -4.2 -3.2 -2.8 4.2 -.4Z", "#fff"))
                     .At(6, -32);
  Drawing bands = OutlinedShape("M-14 -76L14 -76L22 -44L6 -48L0 -60L-6 -48L-22 -44Z", Linen(), 4.2);
  // The rod follows the sheet and hides its upper edge, as it spans y -46 to -31 and the sheet
  // starts at -36. The knobs sit at -46 + 15 / 2 = -38.5, the middle of the rod, so they must move
  // if its height changes.
  Drawing scroll =
      (OutlinedShape("M-32 -36L32 -36C38 0 28 40 36 78C42 92 66 92 76 82C74 100 30 108 -12 92C-34 84 -28 30 -32 -36Z",
                     VerticalGradient({"#fffaf0", "#f0d8a8"}), 4.8) +
       Line("M-24 -24H24M-24 -12H18M-24 0H24M-24 12H22M-24 24H12M-24 48H22", "#a8805a", 3.4) +
       Circle(12, 62, 11, Scarlet(), ink, 3.6) + Line("M8 62l3 4 6 -7", "#fff", 3) +
       Rect(-42, -46, 84, 15, 7, "#fff3d8", ink, 4.6) + Circle(-44, -38.5, 6, Gold(), ink, 3.6) +
       Circle(44, -38.5, 6, Gold(), ink, 3.6))
          .At(0, 0, 0, 0.84);
  return {.id = CharacterNameID::IKA_SENATOR,
          .voice = "senator",
          .body = Build::Squid,
          .skin = "#ffd0b8",
          .iris = "#4a5ad0",
          .brows = "#b9c3ee",
          .size = {1.04, 1},
          .eyes = {Eye::Soft, Eye::Cool},
          .mouth = Mouth::O,
          .armBack = {96, 50},
          .armFront = {-84, -40, 124},
          .rest = {{Part::FinBack, {-10, 4, 8}}, {Part::FinFront, {10, -4, 8}}},
          .sleeve = {"#4a58d0", "#ffffff"},
          .torso = robe,
          .hair = wig,
          .neck = bands,
          .propFront = scroll};
}

static Fighter Waitress() {
  auto cup = [&](double x, double y, double r, Tone c) {
    return (Line("M16 -12C30 -14 30 4 15 2", ink, 9) + Line("M16 -12C30 -14 30 4 15 2", c, 3.6) +
            OutlinedShape("M-19 -17L19 -17C19 -2 14 7 8 8L-8 8C-14 7 -19 -2 -19 -17Z", c, 4.6) +
            Line("M-12 -11C-12 -5 -9 1 -7 3", "#fff", 3.6).Faded(0.85))
        .At(x, y, r);
  };
  // The cups are listed from the bottom up. A cup spans y -17 to 8 around its position, 25 in all,
  // so steps of 24 or 25 set each base on the rim below: the cup at -41 ends at -33, where the one
  // at -16 begins. An extra cup needs another step of 25, and the cake at -140 has to rise by the
  // same amount. The tray comes last and covers the lowest base.
  Drawing tower =
      (DrawForEach([&](double x, double y, double r, Tone c) { return cup(x, y, r, c); }, {{0, -16, 0, "#ff6f9f"},
                                                                                           {3, -41, 5, "#ffffff"},
                                                                                           {-2, -65, -7, "#5fdcc8"},
                                                                                           {4, -90, 7, "#ffd23f"},
                                                                                           {0, -115, -5, "#ffffff"}}) +
       (OutlinedShape("M-18 6C-22 -8 -12 -14 -8 -14C-6 -24 8 -24 10 -14C18 -14 22 -4 17 6Z", "#ff9ecb", 4.4) +
        Circle(1, -24, 6, "#f0284f", ink, 3.4) + Line("M-10 -4C-8 -8 -5 -9 -3 -9", "#fff", 3.4))
           .At(0, -140, -6) +
       Ellipse(0, -4, 47, 9, Steel(), ink, 4.8) + Line("M-34 -6C-20 -9 0 -10 14 -9", "#fff", 3.4))
          .At(12, -12, 2);
  auto ruffles = [](auto draw) {
    return DrawForEach(draw, {{-40, -2, 13}, {-22, -11, 15}, {0, -15, 17}, {22, -11, 15}, {40, -2, 13}});
  };
  // The ruffles are drawn in full passes, first all ink circles, then all white ones. The ink
  // reaches 9 / 2 = 4.5 beyond the white, and the white pass wipes out the ink between neighbours,
  // leaving one outline around the whole frill. Outlining the circles one by one would leave arcs
  // inside it. The passes share the list in ruffles, so they cannot drift apart.
  Drawing band = (ruffles([](double x, double y, double r) { return Circle(x, y, r, ink, ink, 9); }) +
                  ruffles([](double x, double y, double r) { return Circle(x, y, r, white); }) +
                  ruffles([](double x, double y, double r) { return Circle(x, y - r * 0.3, 3, "#c3cdea"); }) +
                  OutlinedShape("M-54 9C-30 -5 30 -5 52 9L52 -3C30 -17 -30 -17 -54 -3Z", "#ff4d86", 4.4))
                     .At(-6, -174, -8);
  Drawing dress =
      OutlinedShape(
          "M-26 -80C-40 -62 -58 -40 -70 -18C-64 -6 -54 -10 -48 -12C-36 -2 -24 -6 -18 -9C-8 0 8 0 18 "
          "-9C26 -4 38 -2 48 -12C56 -8 66 -8 70 -18C58 -40 40 -62 26 -80Z",
          VerticalGradient({"#5ff0d8", "#159a9c"}), 4.8) +
      Line("M-38 -44L-52 -18M38 -44L52 -18", "#0d6f78", 3).Faded(0.6) +
      OutlinedShape("M-18 -64C-28 -44 -34 -30 -36 -18C-26 -6 26 -6 36 -18C34 -30 28 -44 18 -64Z", Linen(), 4.2) +
      Path("M0 -22C-12 -32 -8 -42 0 -36C8 -42 12 -32 0 -22Z", "#ff4d86");
  Drawing collar = OutlinedShape("M-30 -82C-12 -72 12 -72 30 -82L32 -66L14 -60L0 -70L-14 -60L-32 -66Z", Linen(), 4.2) +
                   Circle(0, -66, 5, "#ff4d86", ink, 3);
  return {.id = CharacterNameID::IKA_WAITRESS,
          .voice = "waitress",
          .body = Build::Squid,
          .skin = "#ffa4c4",
          .iris = "#12908c",
          .brows = "#a8326e",
          .lashes = true,
          .size = {0.95, 1},
          .eyes = {Eye::Open, Eye::Worry},
          .mouth = Mouth::Grin,
          .armBack = {74, -140},
          .armFront = {-92, -52, 144},
          .rest = {{Part::FinFront, {12, -2, 6, 0.9, 0.9}}},
          .sleeve = {"#3fd0c0", "#ffffff"},
          .torso = dress,
          .hat = band,
          .neck = collar,
          .propFront = tower,
          .hatSway = 0.2};
}

std::vector<Fighter> SquidsAtWork() {
  // A new character has to be added here as well, since its function is static and cannot be
  // reached from outside.
  return {Butcher(), Scientist(), Commando(), Salesman(), SecretAgent(), Senator(), Waitress()};
}
