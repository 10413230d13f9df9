/*
 * Draws the thirteen squid characters and returns them as a list of Fighter records. Squids()
 * calls one builder per character; each builds its clothes and props as Drawings from SVG path
 * strings, shapes and gradient Paints, then hands them over by slot in a Fighter. Later terms of a
 * sum of Drawings lie over earlier ones, so the order of the terms is part of the picture. Smaller
 * y is higher. Body clothes are mostly drawn in body coordinates, while most hats and props are
 * drawn round their own origin and moved with At.
 */
#include "tools/characters/wardrobe.h"

// Waves a wand at whoever stops clapping.
static Fighter Princess() {
  // The two points run from the top of the shape's box to its bottom, as fractions of that box.
  // BoxLinear is used here because the middle stop must sit at 0.3, which keeps the near-white to
  // a short band under the waist.
  Paint satin = BoxLinear(0, 0, 0, 1, {{0, "#fff4fb"}, {0.3, "#ffc9ea"}, {1, "#e26ad0"}});
  Paint velvet = Down({"#c98bff", "#8a43d6"});
  // Skirt first, then its folds, then the velvet overskirt, which hides where the folds start, and
  // the brooch last over the seam. Faded binds tighter than the plus sign, so it thins only the
  // fold lines and leaves the satin solid.
  Drawing dress =
      Inked(
          "M-24 -78C-40 -62 -60 -40 -76 -16C-72 -6 -62 -6 -56 -13C-50 -2 -36 -2 -30 -11C-22 0 -8 0 -1 -10C8 0 22 0 29 "
          "-11C36 -2 50 -2 56 -13C62 -6 72 -6 76 -16C60 -40 40 -62 24 -78Z",
          satin, 5) +
      Line("M-14 -76C-30 -52 -44 -32 -52 -18M0 -76C-2 -50 -2 -32 -1 -16M14 -76C30 -52 44 -32 52 -18", "#d45cc4", 3)
          .Faded(0.55) +
      Inked(
          "M-24 -80C-34 -66 -44 -56 -54 -46C-48 -38 -40 -40 -35 -46C-30 -38 -20 -38 -16 -45C-10 -37 8 -37 14 -45C20 "
          "-38 30 -38 35 -46C40 -40 48 -38 54 -46C44 -56 34 -66 24 -80Z",
          velvet, 4.4) +
      Circle(0, -58, 6.5, Gold(), ink, 3.2) + Circle(-1.6, -60, 2, "#fff");
  // Drawn with its base on y 0 and its middle on x 0, so the single At at the end can tilt and
  // place the gold and its jewels together. Jewels added after the closing bracket would miss that
  // move and float near the origin.
  Drawing crown = (Inked("M-24 0L-31 -30L-15 -17L0 -40L15 -17L31 -30L24 0C10 6 -10 6 -24 0Z", Gold(), 4.6) +
                   Line("M-21 -5C-9 0 9 0 21 -5", deepGold, 3) + Circle(0, -39, 5.5, "#ff5d9e", ink, 3.2) +
                   Circle(-31, -30, 4.2, "#7fe9ff", ink, 3) + Circle(31, -30, 4.2, "#7fe9ff", ink, 3) +
                   Circle(0, -11, 5, "#ff5d9e", ink, 2.6))
                      .At(-9, -200, -8);
  const char* star = "M0 -17L5 -6L17 -5L8 3L11 15L0 9L-11 15L-8 3L-17 -5L-5 -6Z";
  // The same stroke is laid twice, ink 9 wide and then pale 4 wide, which leaves an ink rim of (9
  // - 4) / 2 = 2.5 on each side. The star is scaled and lifted to the tip by its own At, so the
  // stick keeps its thickness.
  Drawing wand = Line("M0 12L0 -44", ink, 9) + Line("M0 12L0 -44", "#fff1fa", 4) +
                 (Inked(star, Gold(), 4.6) + Path("M-1 -10L2 -4L-4 -2Z", "#fffbe0")).At(0, -56, 0, 1.15);
  // Many calls the lambda once for each row and passes the row's values as its arguments, so a row
  // needs as many values as the lambda has parameters. The y values sag towards the middle to
  // follow the neckline.
  Drawing pearls = Many([&](double x, double y) { return Circle(x, y, 5, "#fffdf6", ink, 2.8); },
                        {{-25, -74}, {-15, -69}, {-5, -67}, {6, -67}, {16, -69}, {26, -74}});
  // C++ accepts these named fields only in the order in which Fighter declares them, so a new one
  // must be slotted into the right place here and in the other builders. A field that is left out
  // keeps its default.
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

// Has never seen a cow.
static Fighter Cowboy() {
  Paint felt = Down({"#c98046", "#7c3f22"});
  // The band gets ink along its upper edge only, since the brim comes after it and covers the
  // lower one. Moving the brim earlier in the sum would expose the raw edge of the band and the
  // bottom of the crown.
  Drawing hat =
      (Inked("M-40 2C-46 -32 -42 -62 -24 -66C-13 -68 -7 -58 0 -57C8 -60 18 -70 30 -60C42 -48 40 -22 38 2Z", felt, 5) +
       Line("M-30 -52C-34 -38 -34 -22 -32 -12", "#eab07a", 5).Faded(0.8) +
       Line("M-3 -56C-6 -46 -6 -38 -3 -30", "#5e2c1c", 4).Faded(0.6) +
       Path("M-41 -12C-20 -4 20 -4 39 -12L38 3C16 10 -18 10 -40 3Z", "#e8324a") +
       Line("M-41 -12C-20 -4 20 -4 39 -12", ink, 3.4) +
       Inked("M-92 -14C-84 10 -50 22 -2 22C48 22 80 8 88 -18C91 -28 81 -32 73 -25C54 -8 30 0 -2 0C-38 0 -60 -8 -77 "
             "-23C-85 -29 -95 -25 -92 -14Z",
             felt, 5) +
       Line("M-80 -12C-64 4 -36 11 -4 11", "#eab07a", 5).Faded(0.8))
          .At(-4, -176, -7);
  // The two panels are mirror images, made by negating each x, with a darker brown on the left. A
  // change to one outline needs the same change, with x negated, in the other. Only the star is
  // moved by At; the panels are already in body coordinates.
  Drawing vest = Inked("M-28 -80C-36 -64 -42 -50 -45 -36C-34 -30 -22 -29 -14 -32L-8 -78Z", "#7c4a2b", 4.6) +
                 Inked("M28 -80C36 -64 42 -50 45 -36C34 -30 22 -29 14 -32L8 -78Z", "#93592f", 4.6) +
                 Inked("M0 -10L3 -3.5L10 -3L5 2L6.5 9L0 5.5L-6.5 9L-5 2L-10 -3L-3 -3.5Z", Gold(), 3).At(28, -50);
  Drawing scarf = Inked(
                      "M-32 -80C-16 -70 18 -70 33 -80C34 -74 30 -69 24 -66L6 -44C2 -40 -3 -40 -6 -45L-22 -66C-29 -69 "
                      "-33 -74 -32 -80Z",
                      Scarlet(), 4.6) +
                  Many([&](double x, double y) { return Circle(x, y, 2.3, "#fff").Faded(0.9); },
                       {{-14, -68}, {0, -66}, {14, -68}, {-4, -55}, {7, -57}});
  // One path feeds all three strokes of the rope, so they cannot drift apart when its shape is
  // edited. The widths 10, 5 and 1.8 give an ink rim of 2.5 on each side and a thin dashed line
  // down the middle for the twist.
  const char* a =
      "M0 14C-6 -10 12 -40 16 -80C20 -120 12 -150 -10 -164C-40 -182 -150 -180 -150 -160C-150 -142 -40 -140 -8 -158";
  Drawing lasso = Line(a, ink, 10) + Line(a, "#f7cf8c", 5) + Line(a, "#c98a45", 1.8).Dashed(3, 5);
  // Unlike the other builders, this one sets prop to Fighter::Leaves, alongside the lasso in
  // propFront.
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

// Hits first and asks nothing.
static Fighter Boxer() {
  // Built from the cloth outwards: shorts, side stripes, waistband, buckle, star. The waistband
  // has to follow the shorts because it covers their top edge, and the buckle has to follow the
  // waistband. The star starts at its top point and uses relative steps, where ".6-3.4" is two
  // numbers, .6 and -3.4; its nine steps end at (-2.4, -54) and Z draws the tenth edge back to the
  // start.
  Drawing shorts =
      Inked(
          "M-38 -56C-44 -40 -50 -28 -54 -18C-38 -8 -14 -8 -2 -16L0 -26L2 -16C14 -8 38 -8 54 -18C50 -28 44 -40 38 -56Z",
          Down({"#5a78ff", "#2c35b8"}), 4.8) +
      Line("M-44 -42L-52 -20M44 -42L52 -20", "#fff", 5) +
      Inked("M-37 -66C-16 -58 16 -58 37 -66L40 -50C18 -41 -18 -41 -40 -50Z", Gold(), 4.4) +
      Ellipse(0, -52, 13, 9.5, Gold(), ink, 4) +
      Path("M0 -58l2.4 4 4.6 .6-3.4 3 .8 4.6-4.4-2.2-4.4 2.2 .8-4.6-3.4-3 4.6-.6Z", "#fff");
  Paint leather = Down({"#ff6a5e", "#e62a47", "#a80f3c"});
  // The origin is at the wrist and the fist hangs below it, down to about y 52, the opposite way
  // to the wand or the cleaver, which mostly rise above theirs. The cuff comes first so the fist
  // overlaps it, and the thumb comes last so its outline crosses the fist.
  Drawing glove =
      Inked("M-15 -12L15 -12L14 2L-14 2Z", Linen(), 4.6) +
      Inked("M-16 0C-30 4 -33 26 -26 38C-18 51 14 52 24 40C31 32 30 18 25 8C20 0 -4 -2 -16 0Z", leather, 5) +
      Inked("M14 2C26 -2 34 8 31 19C29 27 19 27 15 20Z", leather, 4.2) +
      Line("M-19 14C-20 24 -16 34 -9 38", "#ffb3a0", 5.5).Faded(0.85);
  // Two strips share the same centre, (-30, -150), and are turned to -38 and 52 degrees, which are
  // 90 apart, so they form a square cross. To move the plaster, change both positions; to tilt it,
  // add the same angle to both.
  Drawing plaster =
      (Rect(-12, -5, 24, 10, 4, "#ffe2bd", ink, 3) + Circle(-2.5, 0, 1.2, "#c98a5a") + Circle(2.5, 0, 1.2, "#c98a5a"))
          .At(-30, -150, -38) +
      Rect(-12, -5, 24, 10, 4, "#ffe2bd", ink, 3).At(-30, -150, 52);
  // The plaster travels in the hat slot, as there is no hat. It is stuck to the skin, so hatSway
  // is 0.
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

// Sprays his name on everything, himself included.
static Fighter Punk() {
  // The points are given from bottom to top here, the reverse of the princess's satin, so the
  // first stop, deep blue, falls at the roots and the palest at the tips.
  Paint dye = BoxLinear(0, 1, 0, 0, {{0, "#2b5bff"}, {0.55, "#27c8ff"}, {1, "#e9fffb"}});
  // This one is drawn at its final place on the head, with the roots near y -172, so unlike the
  // other tall headwear it takes no At. Adding one would shift it a second time.
  Drawing mohawk =
      Inked(
          "M34 -172L62 -206L36 -204L48 -240L20 -222L16 -262L-8 -230L-30 -262L-36 -226L-68 -246L-62 -212L-94 -216L-66 "
          "-184L-44 -166C-36 -196 -22 -206 -8 -206C8 -204 22 -188 34 -172Z",
          dye, 5) +
      Line("M12 -244L8 -220M-28 -244L-22 -220M-60 -234L-46 -210M42 -226L26 -206M-80 -210L-58 -190", "#ffffff", 4)
          .Faded(0.75);
  Tone b = "#2e2a52";
  // Both halves and the paired studs mirror each other across x 0, and the gap between the halves
  // is left open so the body shows through. The studs come last so that the seams do not cross
  // them.
  Drawing jacket = Inked("M-28 -82C-42 -66 -50 -50 -54 -34C-40 -26 -26 -26 -15 -30L-6 -78Z", b, 4.6) +
                   Inked("M28 -82C42 -66 50 -50 54 -34C40 -26 26 -26 15 -30L6 -78Z", "#3b3668", 4.6) +
                   Line("M-46 -44L-20 -38M46 -44L20 -38", "#8d88c9", 3) +
                   Many([&](double x, double y) { return Circle(x, y, 2.6, "#e8f0ff"); },
                        {{-40, -58}, {-32, -66}, {40, -58}, {32, -66}, {-36, -49}, {36, -49}});
  // A spike points up at 0 degrees, so 180 hangs it straight down and the other angles fan the row
  // outwards. At 210 the tip (0, -12) turns to about (-6, 10), which puts the leftmost tip near
  // (-32, -60), outside its base at (-26, -70).
  Drawing spikes =
      Many([&](double x, double y, double r) { return Inked("M-4.5 1L0 -12L4.5 1Z", Steel(), 2.8).At(x, y, r); },
           {{-26, -70, 210}, {-13, -66, 192}, {1, -65, 180}, {15, -66, 168}, {27, -70, 150}});
  // The spikes go into the sum before the band so that it hides their open bases.
  Drawing collar = spikes + Inked("M-33 -82C-15 -73 16 -73 33 -82L34 -72C16 -62 -16 -62 -34 -72Z", "#e8324a", 4);
  // Stacked from the bottom up: can, label, bolt, shoulder, nozzle, spray. The scale covers the
  // whole bracket, outlines included, so the 4.4 ink of the can ends up 5.5 wide.
  Drawing spraycan =
      (Rect(-11, -34, 22, 40, 4, "#17b6d8", ink, 4.4) + Rect(-11, -20, 22, 12, 0, "#fff") +
       Path("M-4 -17l9 6-9 0 7 -7Z", "#e8324a") + Rect(-7, -44, 14, 10, 3, "#e9f2ff", ink, 3.6) +
       Rect(-4, -51, 8, 8, 2, "#ff4d7a", ink, 3.2) +
       Inked("M10 -48C14 -56 22 -57 25 -52C32 -55 38 -48 34 -43C36 -37 28 -34 24 -38C18 -36 12 -41 10 -48Z", "#ffe34d",
             3))
          .Scaled(1.25, 1.25);
  // Each ring is two unfilled circles on the same centre, ink below and gold above. The fill has
  // to stay "none", or the skin would not show through the hole. For the larger ring the rim is (8
  // - 3.6) / 2 = 2.2 on either side of the gold.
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

// Sells sausages, will not say what is in them.
static Fighter Butcher() {
  // In the stain path, "a4 4 0 1 0 .1 0Z" makes a round spot of radius 4. The end is .1 away from
  // the start because an arc whose ends coincide is not drawn at all. The last shape has no fill,
  // so it adds only the crease and leaves the stains visible.
  Drawing apron =
      Inked("M-26 -80L-22 -62C-38 -46 -46 -32 -50 -16C-30 -4 30 -4 50 -16C46 -32 38 -46 22 -62L26 -80Z", Linen(), 4.8) +
      Line("M-46 -26C-20 -16 20 -16 46 -26", "#9fb2dc", 3) +
      Path(
          "M8 -40C14 -46 22 -42 22 -36C28 -34 26 -26 20 -28C16 -22 8 -26 10 -32C4 -34 4 -38 8 -40ZM-26 -26a4 4 0 1 0 "
          ".1 0Z",
          "#4b2a8c")
          .Faded(0.75) +
      Inked("M-40 -46C-20 -38 20 -38 40 -46", "none", 3.4);
  Drawing cap = (Inked("M-38 4C-42 -14 -36 -30 -26 -34C-8 -40 20 -38 32 -30C40 -24 42 -10 40 4Z", Linen(), 5) +
                 Line("M-36 -8C-14 -2 18 -2 40 -8", "#e8324a", 6) + Line("M-24 -28C-28 -22 -29 -16 -28 -12", "#fff", 5))
                    .At(-6, -182, -9);
  // Only the bracketed blade is turned by 6 degrees; the handle stays upright. The blade starts at
  // y -14 and the handle ends at -16, so they overlap by 2, and the blade is drawn second to hide
  // the joint.
  Drawing cleaver =
      Inked("M-6 34C-8 38 8 38 6 34L6 -16L-6 -16Z", "#a8663a", 4.4) + Circle(0, 27, 1.8, "#ffe0b0") +
      (Inked("M-11 -14L-11 -66C-11 -70 -8 -72 -4 -72L34 -66C42 -64 47 -58 47 -50C47 -36 44 -26 38 -14C30 -11 2 -11 -11 "
             "-14Z",
             Steel(), 5) +
       Path("M36 -19C41 -30 43 -40 43 -50C43 -56 39 -60 33 -61L30 -62C37 -50 37 -34 30 -17Z", "#ffffff").Faded(0.95) +
       Circle(-1, -61, 4.2, ink) + Line("M-4 -22L-4 -48", "#fff", 4.4))
          .Turned(6);
  // It sits where the mouth would be, which is why the record below sets Mouth::None and uses the
  // face slot instead.
  Drawing moustache =
      Path("M13 -93C4 -100 -8 -96 -18 -84C-6 -82 6 -84 13 -89C20 -84 32 -82 42 -86C34 -97 22 -100 13 -93Z", "#6b2a22",
           ink, 3.6);
  // The third value turns each sausage to follow the sagging string, from 34 degrees on the left
  // through nearly flat to -28 on the right. The highlight is inside the bracket, so it turns
  // along with its sausage.
  Drawing sausages = Many(
      [&](double x, double y, double r) {
        return (Inked("M-11 0C-11 -8 11 -8 11 0C11 8 -11 8 -11 0Z", "#c9435a", 3.6) +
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

// Is surprised by every result.
static Fighter Scientist() {
  // The coat is two separate fronts, with the teal wedge filling the gap at the chest. The pens
  // start at y -46, the top edge of the pocket, so they seem to stand in it without being hidden
  // or crossing its front.
  Drawing coat = Inked("M-28 -82C-42 -62 -52 -40 -56 -14C-40 -5 -22 -5 -12 -10L-4 -74Z", Linen(), 4.8) +
                 Inked("M28 -82C42 -62 52 -40 56 -14C40 -5 22 -5 12 -10L4 -74Z", Linen(), 4.8) +
                 Inked("M-6 -78L0 -36L6 -78Z", "#1aa7a0", 3.6) + Rect(24, -46, 17, 15, 3, "#dfe7fb", ink, 3) +
                 Line("M29 -46L29 -54M35 -46L35 -52", "#e8324a", 3.6);
  Paint w = Down({"#ffffff", "#b9c3ee"});
  // Two separate tufts leave the top of the head bare for the goggles. They go into the hair slot,
  // so the goggles can have the hat slot and a sway of their own.
  Drawing hair = Inked(
                     "M-52 -132C-64 -142 -74 -136 -84 -142C-82 -130 -92 -128 -98 -120C-88 -116 -90 -104 -94 -96C-82 "
                     "-98 -78 -88 -76 -80C-66 -88 -58 -88 -50 -92C-56 -104 -56 -118 -52 -132Z",
                     w, 4.8) +
                 Inked(
                     "M52 -132C62 -142 70 -136 80 -142C80 -130 88 -128 92 -120C84 -116 86 -104 88 -96C80 -98 74 -88 72 "
                     "-82C64 -88 56 -88 50 -92C56 -104 56 -118 52 -132Z",
                     w, 4.8) +
                 Line("M-84 -128C-76 -126 -70 -120 -66 -112M82 -128C74 -126 70 -120 66 -112", "#9fb2dc", 3.4);
  // A diagonal in fractions of the shape's box, so both lenses, of radius 11 and 10.4, show the
  // full run from pale to dark although they sit in different places.
  Paint lens = BoxLinear(0, 0, 1, 1, {{0, "#d6fff4"}, {0.5, "#58e0c4"}, {1, "#168f95"}});
  // The strap goes first and the lenses over it, so that it appears to pass behind them. The
  // coordinates are already those of the head, which is why there is no At.
  Drawing goggles = Line("M-50 -154C-30 -166 26 -166 46 -152", ink, 13) +
                    Line("M-50 -154C-30 -166 26 -166 46 -152", "#7a4a2c", 6) +
                    Circle(-14, -164, 17, "#e9a23b", ink, 4.6) + Circle(-14, -164, 11, lens, ink, 3) +
                    Circle(22, -164, 16, "#e9a23b", ink, 4.6) + Circle(22, -164, 10.4, lens, ink, 3) +
                    Line("M-19 -170L-13 -173M17 -170L22 -173", "#fff", 3.6);
  // The liquid is a smaller shape inside the glass. It ends at y 22.5, while the glass outline,
  // centred on 25 and 4.6 wide, begins at 22.7, so the green does not spill over the ink. After At
  // the base lies at 25 * 1.08 - 34 = -7, just above the origin.
  Drawing flask =
      (Inked("M-7 -30L-7 -16L-24 12C-28 20 -24 25 -17 25L17 25C24 25 28 20 24 12L7 -16L7 -30Z", "#d9f6ff", 4.6) +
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

// Paints whoever stands still, and then the rest.
static Fighter Artist() {
  Paint felt = Down({"#8f5bff", "#4a22a8"});
  // The stalk is the last term inside the bracket, so it lies over the felt and tilts with it. The
  // fading belongs to the two lines it follows, not to the beret.
  Drawing beret =
      (Inked("M-40 7C-92 6 -106 -30 -78 -50C-44 -74 40 -74 68 -46C84 -28 66 0 40 6C14 13 -16 13 -40 7Z", felt, 5) +
       Line("M-74 -36C-52 -56 -8 -58 12 -56", "#c9a8ff", 6).Faded(0.8) +
       Line("M-38 0C-14 7 14 7 40 -1", "#2e1478", 5).Faded(0.7) + Rod("M-2 -64L4 -78", "#8f5bff", 5))
          .At(-12, -184, -13);
  // The splashes follow the faded folds and are themselves opaque, so they read as wet paint on
  // top of the cloth.
  Drawing smock = Inked("M-26 -80C-44 -60 -56 -40 -62 -18C-36 -4 36 -4 62 -18C56 -40 44 -60 26 -80Z",
                        Down({"#e4f7ff", "#8fc4ee"}), 4.8) +
                  Line("M-34 -52L-44 -20M34 -52L44 -20M0 -52L0 -14", "#6a9fd0", 3).Faded(0.7) +
                  Path("M-30 -34C-22 -42 -12 -36 -16 -28C-10 -20 -24 -16 -28 -22C-38 -22 -38 -32 -30 -34Z", "#ff4d86") +
                  Path("M24 -40C32 -44 38 -36 33 -31C34 -24 22 -24 22 -30C16 -34 18 -40 24 -40Z", "#2fc24d") +
                  Circle(8, -24, 5, "#ffb91f");
  // Both loops are one closed outline that starts at the centre and crosses it again halfway. The
  // knot is drawn last to cover the point where they meet.
  Drawing bow = Inked("M0 -70C-14 -88 -38 -86 -36 -70C-36 -56 -14 -56 0 -66C14 -56 36 -56 36 -70C38 -86 14 -88 0 -70Z",
                      Scarlet(), 4.4) +
                Circle(0, -69, 6.5, "#ff8a7a", ink, 3.4);
  // Holds the beard and the moustache together, since there is one face slot. The moustache line
  // runs where a mouth would be, hence Mouth::None below.
  Drawing goatee = Path("M6 -72C10 -76 18 -76 22 -72C22 -64 17 -58 14 -54C11 -58 6 -64 6 -72Z", "#6b3a1e", ink, 3) +
                   Line("M-4 -95Q6 -101 13 -96Q20 -101 32 -97", "#6b3a1e", 4.6);
  // Built from the handle to the tip, each part hiding the end of the one before. The metal collar
  // covers y -66 to -42, so the stick, which stops at -46, ends out of sight, and the bristles
  // start at the collar's upper edge.
  Drawing brush =
      Rod("M0 40L0 -46", "#ffb45c", 7) + Line("M-2 34L-2 -40", "#ffe2ae", 2.4) +
      Rect(-11, -66, 22, 24, 3, Steel(), ink, 4.4) + Line("M-10 -54L10 -54", "#7f93b8", 2.6) +
      Inked("M-13 -66C-26 -90 -18 -112 4 -140C8 -118 28 -96 13 -66Z", "#ffe0b0", 4.8) +
      Path("M-19 -92C-18 -108 -8 -122 3 -135C7 -118 19 -106 19 -92C10 -100 6 -86 0 -92C-6 -100 -12 -86 -19 -92Z",
           "#ff3f8e") +
      Line("M-8 -100C-6 -108 -3 -114 0 -118", "#ffc0dc", 4);
  // The rows mix numbers and a colour, and the lambda takes them as x, y and Tone. The blobs are
  // inside the bracket so that they tilt with the board. It goes into propBack, as the brush
  // already has propFront.
  Drawing palette = (Inked("M-42 -4C-44 -30 -10 -38 14 -32C42 -26 46 6 26 22C16 30 8 16 -2 22C-18 32 -40 20 -42 -4Z",
                           "#d99a5b", 4.8) +
                     Many([&](double x, double y, Tone c) { return Circle(x, y, 6, c, ink, 2.6); },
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

// Is well hidden, apart from the bazooka.
static Fighter Commando() {
  // Scaling a drawing scales its ink too, so the outline width is divided by s first: at s = 0.6
  // it is drawn 7 wide and comes out at 4.2. All leaves therefore have equal outlines whatever
  // their size. The midrib is not corrected and grows thinner on small leaves. An s of 0 would
  // divide by zero.
  auto leaf = [&](double x, double y, double r, double s, Tone c) {
    return (Inked("M0 4C-17 -8 -17 -30 0 -48C17 -30 17 -8 0 4Z", c, 4.2 / s) +
            Line("M0 -2L0 -32", "#17502c", 2.6).Faded(0.6))
        .At(x, y, r, s);
  };
  // Three greens are dealt out so that neighbouring leaves in the outer ring differ.
  Tone a = "#3f9a3c", b = "#6cc24a", c = "#2c7a3a";
  // Seven leaves come before the dome so that it hides their stems; the top one is rooted about 12
  // below the crown of the helmet. Two smaller leaves and the rim line come after it, which makes
  // them lie on the front. Moving a leaf across the dome in this sum changes which side it grows
  // on.
  Drawing helmet =
      (leaf(-46, -6, -104, 0.94, c) + leaf(-40, -26, -62, 1.04, a) + leaf(-20, -44, -30, 1.06, b) +
       leaf(4, -48, 2, 1.14, a) + leaf(26, -42, 32, 1.06, c) + leaf(44, -24, 62, 1.02, b) + leaf(48, -6, 100, 0.92, a) +
       Inked("M-54 4C-58 -34 -32 -56 -2 -56C30 -56 54 -34 50 4C20 14 -24 14 -54 4Z", Down({"#6d9a4a", "#355f38"}), 5) +
       Path("M-38 -22C-30 -36 -12 -34 -10 -24C-16 -14 -34 -8 -38 -22ZM12 -40C24 -42 34 -30 26 -24C16 -22 4 -32 12 "
            "-40ZM14 -8C26 -16 40 -10 38 0C28 6 14 2 14 -8Z",
            "#27502f")
           .Faded(0.8) +
       leaf(-22, -4, -24, 0.66, b) + leaf(20, -6, 26, 0.6, b) + Line("M-53 -2C-22 8 22 8 49 -2", "#24452b", 4.6))
          .At(-6, -172, -4);
  Drawing paint = Line("M-34 -92L-18 -88M-32 -82L-17 -79M42 -88L54 -92M42 -79L52 -82", "#27502f", 5.4);
  Drawing vest =
      Inked("M-28 -80C-42 -62 -50 -46 -54 -28C-34 -16 34 -16 54 -28C50 -46 42 -62 28 -80Z",
            Down({"#7fa653", "#42683a"}), 4.8) +
      Path(
          "M-36 -46C-24 -54 -14 -46 -20 -38C-28 -32 -42 -36 -36 -46ZM18 -60C30 -62 36 -50 28 -46C18 -44 12 -56 18 -60Z",
          "#35583a")
          .Faded(0.85) +
      Line("M-50 -32C-28 -22 28 -22 50 -32", "#6b4a2a", 7);
  // These points are in drawing units, not fractions of a box, so the barrel and both flared ends
  // share one band of light although their heights differ. The middle stop falls at -17 + 0.4 * 34
  // = -3.4, and whatever lies beyond 17 either way keeps the end colour.
  Paint tube = Linear(0, -17, 0, 17, {{0, "#b7d07a"}, {0.4, "#6c8f4a"}, {1, "#2f5038"}});
  // The rocket comes first so that the front flare, drawn later, hides its base between x 96 and
  // 102. The barrel is level until the final turn of -13 degrees, which lifts the muzzle: the
  // rocket's point at x 140 lands near (150, -83).
  Drawing bazooka = (Inked("M96 -13C112 -13 128 -8 140 0C128 8 112 13 96 13Z", "#ff8a3d", 4.8) +
                     Circle(116, -3, 4, "#fff", ink, 2.4) + Line("M126 5Q130 4 133 1", ink, 2.6) +
                     Inked("M-88 -14L-112 -24L-112 24L-88 14Z", tube, 4.8) + Rect(-90, -15, 178, 30, 5, tube, ink, 5) +
                     Inked("M84 -18L102 -25L102 25L84 18Z", tube, 4.8) +
                     Line("M-78 -8L74 -8", "#e2f2a8", 4).Faded(0.8) + Rect(-44, -17, 12, 34, 2, "#f2c14a", ink, 3.6) +
                     Rect(-26, -17, 6, 34, 1, "#f2c14a", ink, 3) + Inked("M34 -15L38 -31L50 -31L50 -15Z", Steel(), 4))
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

// Owns nothing, and carries it everywhere.
static Fighter Hobo() {
  // Placed in the bundle's own coordinates; they are moved only when the sack below takes them in.
  Drawing dots = Many([&](double x, double y) { return Circle(x, y, 4, "#fff"); },
                      {{-20, -6}, {2, -18}, {20, 4}, {-2, 14}, {-26, 16}, {14, 24}});
  // The pole is already in body coordinates, while the bundle is drawn round its own origin and
  // then hung so that its knot meets the far end of the pole. Moving one means moving the other.
  // The patch is turned twice, 12 degrees by its own At and 8 by the bundle's, so it ends up at
  // 20. It follows the dots in order to cover those beneath it.
  Drawing sack =
      Rod("M92 -70L-140 -206", "#a8663a", 6.4) + Line("M80 -78L-124 -198", "#e0a268", 2) +
      (Inked(
           "M-8 -34C-20 -48 -34 -44 -36 -34C-28 -30 -18 -28 -10 -26ZM8 -34C20 -50 36 -46 38 -36C30 -30 20 -28 10 -26Z",
           "#ff6a5e", 4.4) +
       Inked("M-10 -30C-42 -22 -54 10 -40 32C-22 50 24 50 42 32C54 8 42 -22 10 -30C4 -34 -4 -34 -10 -30Z",
             Round({"#ff8a7a", "#e8324a", "#96113e"}), 5) +
       dots +
       (Rect(-13, -12, 26, 24, 3, "#ffd36a", ink, 3.6) +
        Line("M-13 -18L-13 -12M0 -18L0 -12M13 -18L13 -12M-13 18L-13 12M0 18L0 12M13 18L13 12", ink, 2.6))
           .At(12, 16, 12) +
       Line("M-34 2C-32 -8 -26 -14 -20 -17", "#ffd0c8", 5))
          .At(-134, -172, 8);
  Paint felt = Down({"#7d8a6a", "#414d44"});
  // The brim is drawn after the crown and band to hide their lower edges. The flower has an At of
  // its own to (-42, -50), close to the end of its stem at (-40, -46), so the petals cover the
  // tip. The outer At then moves hat, lid, patch and flower as one.
  Drawing hat = (Inked("M-31 4L-35 -40L30 -44L32 2Z", felt, 5) + Line("M-25 -32L-23 -14", "#b9c4a0", 5).Faded(0.8) +
                 Path("M-32 -12C-12 -4 14 -4 32 -14L32 2C12 10 -14 10 -31 4Z", "#c4563a") +
                 Line("M-32 -12C-12 -4 14 -4 32 -14", ink, 3.2) +
                 Inked("M-36 -41C-20 -48 14 -50 30 -45C44 -54 52 -66 56 -78C34 -80 -6 -70 -28 -58Z", felt, 4.8) +
                 Inked("M-58 0C-42 14 40 12 60 -5C52 18 -50 22 -58 0Z", felt, 5) +
                 Rect(4, -36, 17, 16, 2, "#ffd36a", ink, 3.2).Turned(-8) +
                 Line("M6 -40L6 -34M14 -41L14 -35M21 -30L26 -30M21 -23L26 -23", ink, 2.4) +
                 Rod("M-22 -6C-26 -24 -30 -34 -40 -46", "#58b84a", 3.4, 5) +
                 (Petals(5, 7, 6, "#fff", 2.8) + Circle(0, 0, 5, "#ffcb1f")).At(-42, -50))
                    .At(-6, -184, -8);
  // The hem is made of straight segments whose y jumps up and down between about -18 and -6, which
  // gives the ragged edge; the sides are smooth curves.
  Drawing coat = Inked(
                     "M-28 -80C-46 -60 -58 -38 -62 -14L-48 -18L-40 -8L-28 -16L-14 -6L-2 -16L12 -6L26 -16L38 -8L48 "
                     "-18L62 -14C58 -38 46 -60 28 -80Z",
                     Down({"#b98a5a", "#6e4a3a"}), 4.8) +
                 Line("M0 -72L0 -20", "#4e322a", 3.4) + Line("M-52 -40C-28 -30 28 -30 52 -40", "#f3dca0", 6.4) +
                 Line("M-8 -33L-16 -20M-6 -33L2 -22", "#f3dca0", 4) + Rect(20, -32, 16, 14, 2, "#5cb3d9", ink, 3) +
                 Rect(-42, -66, 13, 12, 2, "#e8685a", ink, 3);
  // The dots follow the chin, lower in the middle and higher at the sides, with a few in a second
  // row to break up the line.
  Drawing stubble = Many(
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

// Sells watches that are right twice a day.
static Fighter Salesman() {
  Paint straw = Down({"#fff3c0", "#e8b64a"});
  // The straw brim is a full ellipse drawn after the ribbon, so its near half covers the bottom of
  // the crown and the ribbon seems to run round behind it.
  Drawing boater =
      (Inked("M-34 2L-34 -30C-12 -36 14 -36 34 -30L34 2Z", straw, 5) +
       Path("M-33 -13C-10 -7 10 -7 33 -13L33 2L-33 2Z", "#2a86ff") + Line("M-33 -13C-10 -7 10 -7 33 -13", ink, 3.2) +
       Ellipse(0, 3, 62, 10, straw, ink, 5) + Line("M-50 1C-30 -4 -10 -5 6 -5", "#fff", 4))
          .At(-6, -178, -9);
  // The checks are one path of many strokes, faded together. The shirt front comes after them so
  // that the pattern stops at its edge.
  Drawing jacket = Inked("M-28 -80C-44 -62 -54 -42 -58 -20C-36 -8 36 -8 58 -20C54 -42 44 -62 28 -80Z",
                         Down({"#ffd84d", "#f09a2a"}), 4.8) +
                   Line(
                       "M-38 -60L-44 -18M-22 -70L-24 -13M22 -70L24 -13M38 -60L44 -18M-48 -48C-20 -38 20 -38 48 -48M-54 "
                       "-30C-24 -20 24 -20 54 -30",
                       "#d9482f", 3)
                       .Faded(0.75) +
                   Inked("M-14 -78L0 -34L14 -78Z", "#fff", 3.8) + Circle(0, -26, 3.4, ink);
  Drawing tie =
      Inked("M0 -68L-22 -80L-22 -56ZM0 -68L22 -80L22 -56Z", "#e8324a", 4.2) + Circle(0, -68, 5.4, "#ff8a7a", ink, 3.2);
  Drawing face =
      Line("M-6 -99Q5 -104 13 -99Q21 -104 34 -100", "#3a1d2e", 4.4) + Path("M19 -91l5 0 -.6 6 -4.4 .4Z", gold);
  // Way joins text and numbers into a path. Only the start points depend on x and y, as the
  // lowercase steps are relative. The chain ends at y + 1, and the dial, drawn later with its top
  // at y - 0.4, covers that end. One hand goes up 3 and the other right 2.4, so every watch says
  // three o'clock.
  auto watch = [&](double x, double y, Tone c) {
    return Line(Way("M", x, y - 14, "l0 15"), "#e9f2ff", 4.4) + Circle(x, y + 8, 8.4, c, ink, 3) +
           Circle(x, y + 8, 4.8, "#fff") + Line(Way("M", x, y + 8, "l0 -3M", x, y + 8, "l2.4 0"), ink, 1.8);
  };
  Paint leather = Down({"#c9703a", "#7a3620"});
  // The open case: lid, lining, goods, then the tray, which overlaps the lid by 2 to hide the
  // hinge line. The watches are placed in the case's coordinates and so tilt and shrink with it.
  Drawing suitcase =
      (Inked("M-52 -70C-52 -76 -48 -80 -42 -80L42 -80C48 -80 52 -76 52 -70L48 2L-48 2Z", leather, 5) +
       Path("M-43 -71L43 -71L40 -3L-40 -3Z", Down({"#ff7ab0", "#a82a78"})) + watch(-26, -52, gold) +
       watch(-4, -48, "#7fe9ff") + watch(18, -52, "#b4f77a") +
       Inked("M29 -30L29 -42L37 -42L37 -30C43 -24 43 -8 40 -4L27 -4C23 -10 23 -24 29 -30Z", "#43d6b0", 3.4) +
       Rect(28, -48, 10, 6, 2, "#a8663a", ink, 2.8) + Inked("M-56 0L56 0L48 28C20 33 -20 33 -48 28Z", leather, 5) +
       Line("M-46 8C-20 12 20 12 46 8", "#f0a868", 4).Faded(0.8) + Rect(-34, 8, 12, 12, 2, Gold(), ink, 3) +
       Rect(22, 8, 12, 12, 2, Gold(), ink, 3))
          .At(102, -30, 5, 0.84);
  // The same case shut, in the same leather. The top of the handle's curve is (12 - 12 - 12 + 12)
  // / 8 = 0, exactly the origin, so the case hangs from that point. The body follows the handle
  // and covers its ends.
  Drawing closedCase = Line("M-12 12C-12 -4 12 -4 12 12", ink, 11) + Line("M-12 12C-12 -4 12 -4 12 12", "#f0a868", 4) +
                       Rect(-38, 11, 76, 50, 7, leather, ink, 5) + Line("M-28 20L10 20", "#f0a868", 4).Faded(0.8) +
                       Rect(-25, 28, 11, 12, 2, Gold(), ink, 3) + Rect(14, 28, 11, 12, 2, Gold(), ink, 3);
  // The open case goes in the over slot and the shut one in inBattle, with leavesOver set. A
  // change to how the case looks has to be made in both drawings.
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
          .leavesOver = true};
}

// Has been following you since the last tide.
static Fighter SecretAgent() {
  Paint felt = Down({"#7d7f9e", "#33365e"});
  // Shared by the coat, the turned-up collar and the sleeve, so that they stay one cloth.
  Paint coatc = Down({"#f2dca8", "#b08a58"});
  // The periscope comes first so that the crown hides its foot, which starts at y -40 inside the
  // felt. This hat is placed lower than the others: the brim reaches 24 below its origin, so after
  // the move it ends near -132, just above the shades.
  Drawing hat =
      (Rod("M20 -40L20 -82L38 -82", "#8fa0c4", 11, 9) + Line("M17 -42L17 -80", "#e2ecff", 3) +
       Inked("M34 -97L52 -100L52 -64L34 -67Z", Steel(), 4.6) + Ellipse(53, -82, 6, 17, "#58e0ff", ink, 4) +
       Line("M52 -90L53 -82", "#fff", 3) +
       Inked("M-46 2C-50 -34 -44 -56 -26 -60C-14 -62 -8 -54 0 -54C8 -54 18 -62 30 -56C46 -48 46 -28 42 2Z", felt, 5) +
       Line("M-36 -44C-40 -32 -40 -22 -38 -12", "#b9bedd", 5).Faded(0.8) +
       Path("M-46 -14C-20 -4 20 -4 43 -14L43 3C18 11 -20 11 -46 3Z", "#1d1f45") +
       Inked("M-88 6C-60 -8 60 -10 90 2C70 24 40 24 0 24C-42 24 -70 26 -88 6Z", felt, 5) +
       Line("M-70 6C-40 -2 10 -4 40 -3", "#b9bedd", 4).Faded(0.7))
          .At(-4, -156, -5);
  Drawing coat = Inked("M-28 -80C-44 -60 -58 -34 -64 -8C-38 4 38 4 64 -8C58 -34 44 -60 28 -80Z", coatc, 4.8) +
                 Line("M2 -60L2 -4", "#8a6438", 3.4) +
                 Many([&](double x, double y) { return Circle(x, y, 3, "#6b4a2a"); },
                      {{-10, -54}, {14, -54}, {-10, -20}, {14, -20}}) +
                 Path("M-52 -42C-26 -32 26 -32 52 -42L55 -31C28 -20 -28 -20 -55 -31Z", "#8a6438") +
                 Rect(-9, -38, 17, 14, 3, Gold(), ink, 3.2);
  // Both flaps rise to y -128, level with the top of the shades. They go in the neck slot, apart
  // from the coat, though they are cut from its paint.
  Drawing collar = Inked("M-6 -56C-34 -58 -50 -64 -58 -76L-76 -128C-56 -122 -40 -108 -30 -90Z", coatc, 5) +
                   Inked("M6 -56C34 -58 50 -64 58 -76L74 -128C56 -122 44 -108 36 -90Z", coatc, 5) +
                   Line("M-66 -116L-50 -80M64 -116L50 -80", "#8a6438", 3).Faded(0.7);
  // The lenses are two outlines in one path, 4 apart at the top, from x 12 to 16. Each outline
  // spreads half its 4.4 ink, 2.2, into that gap, so the two run together and form the bridge.
  // Thinner ink or a wider gap would split the glasses in two.
  Drawing shades = Inked(
                       "M-29 -128L12 -128C13 -110 6 -98 -8 -98C-22 -98 -30 -110 -29 -128ZM16 -128L48 -128C49 -110 43 "
                       "-99 31 -99C20 -99 14 -110 16 -128Z",
                       "#25234f", 4.4) +
                   Line("M-22 -121L-14 -121M-20 -114L-16 -114M22 -121L29 -121", "#a8c8ff", 4);
  // The shades stand in for the eyes, so Eye::None keeps a pair from being drawn as well.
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

// Promises a bubble to everybody.
static Fighter Senator() {
  // One roll of the wig. The shadow starts at x - 8 and runs 12 to the right, so it is slightly
  // off centre.
  auto curl = [&](double x, double y, double w, double h) {
    return Ellipse(x, y, w, h, Linen(), ink, 4.4) + Line(Way("M", x - 8, y + 1, "q6 -5 12 0"), "#9fb2dc", 3);
  };
  // The ten curls make five rows of two: even i goes left and odd i right. The division is between
  // integers, so i / 2 is the row, from 0 to 4. For i = 7 the row is 3, x is 62 - 1 * 2 = 60 and y
  // is -74 - 3 * 21 = -137. Rows are 21 apart and curls 26 high, so they overlap by 5. The top of
  // the wig follows and covers the upper ones.
  Drawing wig =
      Each(10,
           [&](int i) { return curl((i % 2 ? 1 : -1) * (62 - std::abs(i / 2 - 2) * 2), -74 - i / 2 * 21, 21, 13); }) +
      Inked(
          "M-52 -140C-74 -152 -72 -178 -54 -182C-56 -204 -34 -216 -20 -208C-8 -226 20 -222 24 -206C42 -212 58 -196 52 "
          "-180C68 -174 68 -150 50 -140C46 -152 40 -160 30 -164C10 -154 -20 -154 -34 -164C-44 -160 -50 -152 -52 -140Z",
          Linen(), 5) +
      Line(
          "M-44 -176C-38 -186 -28 -186 -24 -178M-16 -196C-8 -206 6 -204 10 -194M24 -186C34 -192 42 -186 42 -176M-14 "
          "-172C-4 -180 8 -180 14 -172",
          "#9fb2dc", 4);
  // The sash is laid over the folds, and the seal over the sash. The seal is drawn round its own
  // origin so that its At moves disc and star together.
  Drawing robe =
      Inked("M-30 -82C-56 -60 -74 -30 -82 -4C-44 8 44 8 82 -4C74 -30 56 -60 30 -82Z", Down({"#5a6be8", "#2b2480"}), 5) +
      Line("M-46 -52C-56 -36 -62 -20 -64 -8M46 -52C56 -36 62 -20 64 -8", "#1d1a62", 4).Faded(0.6) +
      Inked("M-34 -80L-10 -80L50 -6C40 0 28 2 16 2Z", Gold(), 4.4) +
      (Circle(0, 0, 11, Scarlet(), ink, 3.6) +
       Path("M0 -6l1.8 4 4.2 .4 -3.2 2.8 1 4.2 -3.8 -2.2 -3.8 2.2 1 -4.2 -3.2 -2.8 4.2 -.4Z", "#fff"))
          .At(6, -32);
  Drawing bands = Inked("M-14 -76L14 -76L22 -44L6 -48L0 -60L-6 -48L-22 -44Z", Linen(), 4.2);
  // At has no shift or turn here and serves only to shrink the scroll to 0.84. The upper roller is
  // drawn after the sheet and the writing to hide the sheet's cut edge, with the knobs over its
  // ends.
  Drawing scroll =
      (Inked("M-32 -36L32 -36C38 0 28 40 36 78C42 92 66 92 76 82C74 100 30 108 -12 92C-34 84 -28 30 -32 -36Z",
             Down({"#fffaf0", "#f0d8a8"}), 4.8) +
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

// Has never dropped a cup, and nobody breathes near her.
static Fighter Waitress() {
  // The handle is stroked twice for its ink rim and comes before the bowl, which covers both of
  // its open ends. Turning about the cup's own origin lets the stack lean without moving the
  // positions below.
  auto cup = [&](double x, double y, double r, Tone c) {
    return (Line("M16 -12C30 -14 30 4 15 2", ink, 9) + Line("M16 -12C30 -14 30 4 15 2", c, 3.6) +
            Inked("M-19 -17L19 -17C19 -2 14 7 8 8L-8 8C-14 7 -19 -2 -19 -17Z", c, 4.6) +
            Line("M-12 -11C-12 -5 -9 1 -7 3", "#fff", 3.6).Faded(0.85))
        .At(x, y, r);
  };
  // Cups are listed from the bottom up. A cup runs from 17 above its y to 8 below it, so the steps
  // of about 25 stand each one on the rim of the last: the first rim is at -16 - 17 = -33 and the
  // second foot at -41 + 8 = -33. A taller cup needs larger steps. The tray comes last, to hide
  // the lowest foot.
  Drawing tower =
      (Many([&](double x, double y, double r, Tone c) { return cup(x, y, r, c); }, {{0, -16, 0, "#ff6f9f"},
                                                                                    {3, -41, 5, "#ffffff"},
                                                                                    {-2, -65, -7, "#5fdcc8"},
                                                                                    {4, -90, 7, "#ffd23f"},
                                                                                    {0, -115, -5, "#ffffff"}}) +
       (Inked("M-18 6C-22 -8 -12 -14 -8 -14C-6 -24 8 -24 10 -14C18 -14 22 -4 17 6Z", "#ff9ecb", 4.4) +
        Circle(1, -24, 6, "#f0284f", ink, 3.4) + Line("M-10 -4C-8 -8 -5 -9 -3 -9", "#fff", 3.4))
           .At(0, -140, -6) +
       Ellipse(0, -4, 47, 9, Steel(), ink, 4.8) + Line("M-34 -6C-20 -9 0 -10 14 -9", "#fff", 3.4))
          .At(12, -12, 2);
  // Keeps the five positions in one place so that each pass over the frill lines up. The parameter
  // is auto because every lambda passed in has a type of its own.
  auto ruffles = [](auto draw) {
    return Many(draw, {{-40, -2, 13}, {-22, -11, 15}, {0, -15, 17}, {22, -11, 15}, {40, -2, 13}});
  };
  // All the ink discs are drawn before any white one. The white then merges across neighbours and
  // leaves a rim of 9 / 2 = 4.5 round the whole frill only; drawing disc by disc would put ink
  // lines between them. The third pass sets a grey dot 0.3 of the radius above each centre, and
  // the ribbon covers the lower edge.
  Drawing band = (ruffles([](double x, double y, double r) { return Circle(x, y, r, ink, ink, 9); }) +
                  ruffles([](double x, double y, double r) { return Circle(x, y, r, white); }) +
                  ruffles([](double x, double y, double r) { return Circle(x, y - r * 0.3, 3, "#c3cdea"); }) +
                  Inked("M-54 9C-30 -5 30 -5 52 9L52 -3C30 -17 -30 -17 -54 -3Z", "#ff4d86", 4.4))
                     .At(-6, -174, -8);
  // The apron is drawn over the skirt and its folds, and the heart over the apron. The heart
  // begins and ends at its lower point, (0, -22).
  Drawing dress = Inked(
                      "M-26 -80C-40 -62 -58 -40 -70 -18C-64 -6 -54 -10 -48 -12C-36 -2 -24 -6 -18 -9C-8 0 8 0 18 "
                      "-9C26 -4 38 -2 48 -12C56 -8 66 -8 70 -18C58 -40 40 -62 26 -80Z",
                      Down({"#5ff0d8", "#159a9c"}), 4.8) +
                  Line("M-38 -44L-52 -18M38 -44L52 -18", "#0d6f78", 3).Faded(0.6) +
                  Inked("M-18 -64C-28 -44 -34 -30 -36 -18C-26 -6 26 -6 36 -18C34 -30 28 -44 18 -64Z", Linen(), 4.2) +
                  Path("M0 -22C-12 -32 -8 -42 0 -36C8 -42 12 -32 0 -22Z", "#ff4d86");
  Drawing collar = Inked("M-30 -82C-12 -72 12 -72 30 -82L32 -66L14 -60L0 -70L-14 -60L-32 -66Z", Linen(), 4.2) +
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

// The builders are static, so this list is the only way out for their characters: a new one stays
// unseen until it is added here. The records come out in the order written, and each call draws
// everything afresh, so a caller that needs them often should keep the result.
std::vector<Fighter> Squids() {
  return {Princess(), Cowboy(), Boxer(),    Punk(),        Butcher(), Scientist(), Artist(),
          Commando(), Hobo(),   Salesman(), SecretAgent(), Senator(), Waitress()};
}
