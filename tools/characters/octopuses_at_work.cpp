/*
 * Builds six octopus characters as plain data, one static function each, and gathers them into a
 * list. Each function defines its gradients, joins small vector shapes with + into one drawing per
 * garment or prop, and returns a Fighter whose fields place those drawings in slots such as back,
 * torso, hat and propFront. Later terms in a + chain lie on top of earlier ones, so their order is
 * part of the picture. Coordinates follow SVG, with y growing downward, so body parts sit at
 * negative y. The functions share no changing state and may run in any order.
 */
#include "tools/characters/wardrobe.h"

static Fighter Hero() {
  // The stops run from 0 to 1 along the diagonal from corner (0, 0) to corner (1, 1), with orange
  // at the halfway point.
  Paint silk = BoxLinear(0, 0, 1, 1, {{0, "#ffd23f"}, {0.5, "#ff9f1c"}, {1, "#e2571e"}});
  Drawing cloak =
      OutlinedShape(
          "M34 -86C-10 -96 -50 -96 -84 -88C-116 -82 -136 -92 -154 -108C-156 -84 -150 -66 -140 -54C-150 -48 -158 -46 "
          "-168 -46C-152 -24 -124 -12 -96 -14C-70 -10 -40 -8 -10 -16Z",
          silk, 5) +
      Line("M-40 -82C-70 -64 -104 -56 -132 -62M-24 -66C-50 -40 -84 -28 -120 -32", "#b83a16", 4.4).Faded(0.6) +
      Line("M-60 -88C-90 -80 -120 -82 -144 -92", "#fff0a0", 4).Faded(0.7);
  // The belt is a fill without an outline, so the ink line after it repeats the belt's upper curve
  // exactly. Change both curves together, or the ink edge will drift off the yellow. The belt's
  // lower edge dips to about y -22 in the middle, a little below the suit's own hem at -25, and so
  // covers it.
  Drawing suit =
      OutlinedShape("M-34 -80C-44 -62 -52 -48 -56 -34C-34 -22 34 -22 56 -34C52 -48 44 -62 34 -80Z", "#e8324a", 4.8) +
      Path("M-54 -40C-30 -29 30 -29 54 -40L57 -31C32 -19 -32 -19 -57 -31Z", "#ffd23f") +
      Line("M-54 -40C-30 -29 30 -29 54 -40", ink, 3) + Circle(4, -53, 13, "#ffd23f", ink, 4) +
      Circle(4, -53, 6.4, "#e8324a", ink, 2.8);
  // One closed path forms both lobes of the mask: its lower edge drops to about y -98 on each side
  // and rises to -112 at x 21 between them. It goes in the hair slot, and this character sets no
  // hat.
  Drawing mask = OutlinedShape(
                     "M-36 -142C-14 -156 8 -150 20 -146C34 -152 56 -152 68 -140C72 -126 66 -104 52 -100C38 -98 30 -108 "
                     "21 -112C12 -104 2 -96 -12 -98C-30 -102 -40 -124 -36 -142Z",
                     "#e8324a", 4.8) +
                 Line("M-30 -138C-14 -148 4 -146 14 -142", "#ff8f8a", 4);
  // Designated initializers must follow the order in which Fighter declares its members, so a new
  // field has to be slotted in at the right place. Members left out here, such as the hat and the
  // prop, take their defaults.
  return {.id = CharacterNameID::TAKO_HERO,
          .voice = "hero",
          .body = Build::Octopus,
          .skin = "#38a3ff",
          .iris = "#ff9f1c",
          .blush = false,
          .eyes = Eye::Angry,
          .mouth = Mouth::Grin,
          .armBack = {80, -130},
          .armFront = {-112, -50},
          .rest = {{Part::Back, {0, 0, 0, 0.8, 0.96}}},
          .back = cloak,
          .torso = suit,
          .hair = mask,
          .backSway = 1};
}

static Fighter Chef() {
  // The hat is drawn around its own origin, with the brim near y 0 and the crown rising to
  // negative y. At then moves the whole group onto the head, so reshaping the hat does not mean
  // recalculating its position.
  Drawing toque =
      (OutlinedShape(
           "M-34 2L-36 -26C-62 -28 -68 -62 -42 -70C-38 -96 4 -102 14 -84C34 -98 64 -82 56 -58C68 -40 54 -24 36 "
           "-26L34 2C14 9 -14 9 -34 2Z",
           Linen(), 5) +
       Line("M-18 -4L-20 -34M0 -2L0 -38M18 -4L20 -34", "#9fb2dc", 4).Faded(0.8) +
       Line("M-34 -14C-14 -6 14 -6 34 -14", "#9fb2dc", 3) + Line("M-42 -58C-40 -76 -22 -84 -12 -82", "#fff", 6))
          .At(-14, -190, -8);
  // Each row in the list supplies the lambda's x and y for one button. The columns at x -10 and 15
  // lie about evenly either side of the front seam, which runs between x 2 and 4.
  Drawing jacket =
      OutlinedShape("M-36 -80C-50 -60 -58 -42 -62 -26C-36 -12 36 -12 62 -26C58 -42 50 -60 36 -80Z", Linen(), 4.8) +
      Line("M2 -74C4 -50 4 -34 2 -18", "#8ea0cf", 3) +
      DrawForEach([&](double x, double y) { return Circle(x, y, 3, ink); },
                  {{-10, -52}, {-10, -36}, {15, -52}, {15, -36}});
  Drawing tie = OutlinedShape("M-40 -82C-18 -72 18 -72 40 -82L42 -72C18 -60 -18 -60 -42 -72Z", Scarlet(), 4.2) +
                OutlinedShape("M6 -66L-6 -50L8 -54L20 -48L14 -64Z", Scarlet(), 3.8);
  // The moustache is centred on x 21, not 0, because the face sits right of the body's midline.
  // The King's beard and the Godfather's moustache use the same centre, so new face pieces should
  // too.
  Drawing moustache = Path(
      "M21 -104C12 -114 -6 -114 -20 -98C-26 -90 -34 -92 -36 -98C-36 -82 -16 -78 0 -86C10 -90 16 -94 21 -98C27 -94 33 "
      "-90 43 -86C56 -80 72 -84 72 -98C69 -92 62 -91 58 -98C48 -113 30 -114 21 -104Z",
      "#3a2350", ink, 3.4);
  // Two strokes on the same path make an outlined handle: ink 13 wide, then brown 6.4 wide, leaves
  // a rim of 3.3 on each side. The origin falls within the handle and the pan head lies above it
  // at y -54. The sceptre and the paddle are laid out the same way, so keep the handle across y 0.
  Drawing pan =
      Line("M0 12L0 -26", ink, 13) + Line("M0 12L0 -26", "#8a5530", 6.4) + Ellipse(0, -54, 33, 30, "#4a4f78", ink, 5) +
      Ellipse(0, -55, 23, 20, "#2c2f52") +
      Path("M-12 -58C-16 -70 2 -74 8 -68C20 -70 20 -54 12 -50C10 -42 -10 -42 -12 -50C-18 -52 -16 -56 -12 -58Z",
           "#fff") +
      Circle(0, -58, 6.4, "#ffb72b") + Circle(-2, -60, 2, "#fff2b0");
  // Mouth::None leaves the mouth area to the moustache in the face slot.
  return {.id = CharacterNameID::TAKO_CHEF,
          .voice = "chef",
          .body = Build::Octopus,
          .skin = "#27c9bd",
          .iris = "#a4551e",
          .brows = "#3a2350",
          .size = {1.05, 0.98},
          .eyes = Eye::Open,
          .mouth = Mouth::None,
          .armBack = {76, -128},
          .armFront = {-86, -60, 146},
          .sleeve = {Linen(), "#9fb2dc"},
          .torso = jacket,
          .face = moustache,
          .hat = toque,
          .neck = tie,
          .propFront = pan,
          .hatSway = 0.8,
          .battleSize = 0.92};
}

static Fighter King() {
  Paint velvet = VerticalGradient({"#ff5a6e", "#a3123f"});
  // The four jewels in the list sit exactly on the crown's outer points, for example (-56, -48)
  // and (26, -62) in the path. Moving a point means moving its jewel as well. Each row carries a
  // colour as a third value to match the lambda's third parameter.
  Drawing crown =
      (OutlinedShape("M-44 4L-56 -48L-28 -26L-16 -62L4 -30L26 -62L36 -26L62 -46L50 4C24 14 -20 14 -44 4Z", Gold(), 5) +
       Line("M-41 -8C-18 1 22 1 47 -8", deepGold, 4) +
       DrawForEach([&](double x, double y, Tone c) { return Circle(x, y, 6, c, ink, 3.4); },
                   {{-56, -48, "#ff5d7a"}, {-16, -62, "#7fe9ff"}, {26, -62, "#7fe9ff"}, {62, -46, "#ff5d7a"}}) +
       Circle(3, -13, 7.5, "#ff5d7a", ink, 3.4) + Circle(-22, -14, 4.6, "#7fe9ff", ink, 3) +
       Circle(28, -14, 4.6, "#7fe9ff", ink, 3))
          .At(-8, -194, -5);
  // The fur trim goes on after the velvet and its fold lines: first the hem band, then the centre
  // strip that crosses it, then the dark ticks. Each tick is a triangle with its tip at the listed
  // point, so (1, -54) gives a base from (-2, -47) to (4, -47). The last three rows run down the
  // centre strip and the others follow the hem.
  Drawing cloak = OutlinedShape("M-38 -82C-66 -62 -92 -32 -102 -4C-60 8 60 8 102 -4C92 -32 66 -62 38 -82Z", velvet, 5) +
                  Line("M-46 -62C-64 -42 -74 -26 -80 -10M46 -62C64 -42 74 -26 80 -10", "#7d0a36", 4).Faded(0.6) +
                  OutlinedShape("M-104 -8C-60 6 60 6 104 -8L106 6C60 19 -60 19 -106 6Z", Linen(), 4.4) +
                  OutlinedShape("M-12 -78L-10 4L12 4L14 -78Z", Linen(), 4.2) +
                  DrawForEach([&](double x, double y) { return Path(SvgText("M", x, y, "l3 7 -6 0Z"), ink); },
                              {{-76, 1}, {-48, 5}, {-24, 7}, {30, 6}, {54, 4}, {80, 0}, {1, -54}, {1, -34}, {1, -14}});
  // The last line draws the King's mouth, a short curve from x 9 to 33 centred on 21. That is why
  // the Fighter below uses Mouth::None; choosing another mouth there would give him two.
  Drawing beard = OutlinedShape(
                      "M-24 -102C-14 -112 8 -112 21 -104C32 -112 50 -112 60 -100C66 -82 54 -56 36 -46C30 -42 24 -36 18 "
                      "-32C14 -40 4 -42 -4 -50C-20 -62 -28 -84 -24 -102Z",
                      Linen(), 4.6) +
                  Line("M2 -78C4 -66 10 -56 16 -50M38 -80C36 -70 30 -60 26 -54", "#9fb2dc", 3.6) +
                  Line("M9 -92Q21 -82 33 -92", ink, 4.4);
  Drawing collar =
      OutlinedShape(
          "M-48 -84C-20 -68 20 -68 50 -84C58 -72 52 -60 40 -56C16 -48 -14 -48 -38 -56C-52 -60 -56 -74 -48 -84Z",
          Linen(), 4.6) +
      DrawForEach([&](double x, double y) { return Path(SvgText("M", x, y, "l3 7 -6 0Z"), ink); },
                  {{-36, -70}, {-16, -64}, {44, -72}});
  // Ink 12 wide under gold 5.6 wide leaves a dark edge of 3.2 on each side of the shaft. The
  // collar piece comes last so that it covers the join between shaft and orb.
  Drawing sceptre = Line("M0 30L0 -40", ink, 12) + Line("M0 30L0 -40", gold, 5.6) +
                    Circle(0, -54, 15, "#fffaf0", ink, 4.8) + Circle(-4, -58, 4.6, "#fff") +
                    Line("M-9 -49C-4 -43 6 -43 10 -50", "#e7b8d8", 4) +
                    OutlinedShape("M-11 -40L11 -40L7 -33L-7 -33Z", Gold(), 3.4);
  return {.id = CharacterNameID::TAKO_KING,
          .voice = "king",
          .body = Build::Octopus,
          .skin = "#7a5cf0",
          .iris = "#27a35a",
          .brows = "#ffffff",
          .blush = true,
          .size = {1.03, 1.02},
          .eyes = Eye::Soft,
          .mouth = Mouth::None,
          .armBack = {60, -60},
          .armFront = {-84, -60, 144},
          .sleeve = {velvet, "#ffffff"},
          .torso = cloak,
          .face = beard,
          .hat = crown,
          .neck = collar,
          .propFront = sceptre,
          .hatSway = 0.8};
}

static Fighter Cop() {
  Paint navy = VerticalGradient({"#4a63d8", "#222a80"});
  // The pieces stack upward from the crown: highlight, band, visor, then badge. The visor has to
  // follow the band because it overlaps the band's lower right edge. The white star uses relative
  // steps after the lowercase l, so changing its M point moves the star without altering its
  // shape.
  Drawing cap =
      (OutlinedShape("M-62 2C-112 -22 -104 -62 -60 -66C-20 -76 50 -76 80 -62C114 -46 106 -10 66 2C20 12 -20 12 -62 2Z",
                     navy, 5) +
       Line("M-88 -38C-84 -52 -64 -56 -44 -58", "#9fb4ff", 6).Faded(0.8) +
       OutlinedShape("M-62 -14C-24 -2 24 -2 66 -14L68 8C26 20 -22 20 -62 8Z", "#1d2366", 4.4) +
       OutlinedShape("M-20 10C10 14 50 10 68 2C92 4 104 14 100 22C70 32 20 30 -20 10Z", "#15194a", 4.6) +
       Line("M40 17C60 18 78 16 88 14", "#8d9fe8", 4) +
       OutlinedShape("M8 -52L32 -52C38 -34 32 -18 20 -10C8 -18 2 -34 8 -52Z", Gold(), 4.2) +
       Path("M20 -44l3 8 8 .6 -6 5 2 8 -7 -4.4 -7 4.4 2 -8 -6 -5 8 -.6Z", "#fff"))
          .At(-10, -180, -8);
  // The whistle's mouthpiece begins at x 16, close to the face's centre line at 21, and the three
  // white strokes to its right suggest the sound. It fills the face slot in place of a drawn
  // mouth.
  Drawing whistle =
      OutlinedShape("M16 -100L46 -104L48 -96C58 -90 56 -74 44 -74C34 -74 30 -82 31 -90L16 -90Z", Gold(), 4.2) +
      Circle(43, -85, 4.4, ink) + Line("M62 -106L72 -112M66 -94L78 -94M62 -82L72 -76", "#fff", 5);
  // Shirt, tie, belt, buckle and badge are layered over the coat in that order. The buckle spans x
  // -8 to 12, so it is centred on 2, in line with the tip of the shirt opening.
  Drawing coat =
      OutlinedShape("M-36 -82C-54 -60 -62 -40 -66 -22C-40 -8 40 -8 66 -22C62 -40 54 -60 36 -82Z", navy, 4.8) +
      OutlinedShape("M-12 -78L2 -40L18 -78Z", "#dfe9ff", 3.8) +
      OutlinedShape("M-4 -70L10 -70L6 -44L2 -38L-2 -44Z", "#1d1d52", 3) +
      Path("M-62 -40C-34 -28 34 -28 62 -40L66 -28C36 -16 -36 -16 -66 -28Z", "#15194a") +
      Rect(-8, -36, 20, 15, 3, Gold(), ink, 3.4) +
      OutlinedShape("M-36 -62l4 -8 4 8 8 1 -6 6 2 8 -8 -4 -8 4 2 -8 -6 -6Z", Gold(), 3);
  // Three discs share the centre (0, -64) and must go from largest to smallest. Radii 38, 33.5 and
  // 27.5 leave an ink rim of 4.5 and a white ring of 6 around the red disc. The white bar spans x
  // -18 to 18, which keeps it inside the red.
  Drawing paddle = OutlinedLine("M0 34L0 -30", "#fff", 7, 8) + Line("M0 24L0 30M0 4L0 10", "#e8324a", 7) +
                   Circle(0, -64, 38, ink) + Circle(0, -64, 33.5, "#fff") + Circle(0, -64, 27.5, Scarlet()) +
                   Rect(-18, -71, 36, 13, 4, "#fff") + Line("M-20 -78C-16 -84 -10 -87 -4 -88", "#ffc0b8", 4);
  // Both arms use named poses here, where the other characters give their numbers directly.
  return {.id = CharacterNameID::TAKO_COP,
          .voice = "cop",
          .body = Build::Octopus,
          .skin = "#7ad8cf",
          .iris = "#2f6bea",
          .brows = "#1d4a6e",
          .size = {1.06, 0.97},
          .eyes = Eye::Angry,
          .mouth = Mouth::None,
          .armBack = octopusHandOnHip,
          .armFront = octopusHandUp,
          .sleeve = {"#3f56cc", "#ffffff"},
          .torso = coat,
          .face = whistle,
          .hat = cap,
          .propFront = paddle,
          .hatSway = 1};
}

static Fighter Godfather() {
  Paint plush = VerticalGradient({"#d63a5e", "#6e1040"});
  // Draws one armrest around its own origin. A negative sx mirrors it, so a single shape serves
  // both sides, and the vertical gradient looks the same when flipped sideways. It captures plush
  // by reference, which works because it is called only within this function.
  auto arm = [&](double sx, double x) {
    return (OutlinedShape("M-20 -4L-24 -50C-44 -58 -44 -92 -16 -92C2 -92 8 -78 6 -68L34 -68L34 -4Z", plush, 5) +
            Circle(-16, -71, 10, Gold(), ink, 3.6) + Line("M-10 -42L-9 -14", "#ff9ab0", 4).Faded(0.6))
        .At(x, 0, 0, sx, 1);
  };
  // The armrests at x -112 and 100 are mirror images about x -6, the same centre line as the chair
  // back and its top knob. Shifting the chair means shifting all of these together. The plush
  // panel sits inside the gold shape, leaving a gold frame around it.
  Drawing chair = arm(1, -112) + arm(-1, 100) +
                  OutlinedShape(
                      "M-96 -8L-100 -150C-124 -170 -124 -216 -96 -226C-86 -250 -40 -262 -6 -262C30 -262 74 -250 84 "
                      "-226C112 -216 112 -170 88 -150L84 -8Z",
                      Gold(), 5) +
                  OutlinedShape(
                      "M-84 -10L-88 -156C-108 -172 -106 -206 -86 -212C-76 -236 -38 -246 -6 -246C26 -246 64 -236 74 "
                      "-212C94 -206 96 -172 76 -156L72 -10Z",
                      plush, 4.4) +
                  DrawForEach([&](double x, double y) { return Circle(x, y, 5, "#ff9ab0", ink, 2.8); },
                              {{-66, -214}, {-28, -226}, {14, -226}, {54, -214}, {-90, -186}, {78, -186}}) +
                  Circle(-6, -262, 10, Gold(), ink, 4.4);
  Paint felt = VerticalGradient({"#565a86", "#26274c"});
  // The brim is drawn after the band and hides its lower edge. At the centre the band runs from y
  // -7 to 11.5, but the brim starts at about 2, so only the upper part of the band shows.
  Drawing hat =
      (OutlinedShape("M-58 2C-64 -36 -52 -58 -32 -58C-16 -60 -8 -48 4 -48C14 -50 26 -62 42 -54C60 -46 60 -24 56 2Z",
                     felt, 5) +
       Line("M-48 -42C-52 -32 -52 -24 -50 -16", "#a8acd8", 5).Faded(0.8) +
       Path("M-59 -16C-24 -4 24 -4 57 -16L57 4C24 14 -24 14 -59 4Z", "#fff6e0") +
       Line("M-59 -16C-24 -4 24 -4 57 -16", ink, 3.2) +
       OutlinedShape("M-94 -6C-66 6 60 6 92 -12C96 14 50 24 0 24C-56 24 -92 16 -94 -6Z", felt, 5) +
       Line("M-74 6C-44 13 0 14 30 12", "#a8acd8", 4).Faded(0.7))
          .At(-12, -180, -9);
  Drawing suit =
      OutlinedShape("M-36 -82C-58 -60 -68 -36 -74 -14C-44 0 44 0 74 -14C68 -36 58 -60 36 -82Z", "#34345f", 4.8) +
      Line("M-48 -56L-58 -14M-34 -66L-40 -10M34 -66L40 -10M48 -56L58 -14", "#7f84b8", 2.6).Faded(0.8) +
      OutlinedShape("M-20 -80L2 -30L24 -80Z", "#fff", 4) +
      OutlinedShape("M-6 -74L10 -74L6 -46L2 -38L-2 -46Z", "#e8324a", 3.2) +
      (Petals(5, 5, 4.6, "#ff5f7c", 2.6) + Circle(0, 0, 3, "#ffe0e8")).At(-34, -58);
  Drawing face =
      Path("M21 -104C12 -108 2 -106 -8 -100C4 -98 14 -98 21 -101C28 -98 38 -98 50 -100C40 -106 30 -108 21 -104Z",
           "#2a2348", ink, 2.4);
  // The fish is drawn facing right, with its tail at negative x and its eye at x 16. Scaled(-1, 1)
  // turns it to face left before it is placed and enlarged by 1.12, which takes the eye to about x
  // -18 before the slight tilt.
  Drawing pet =
      (OutlinedShape("M-26 0C-44 -16 -50 -14 -50 -10C-46 -2 -46 4 -50 12C-48 16 -38 12 -26 4Z", "#ffb03a", 4.2) +
       OutlinedShape("M-30 2C-20 -20 18 -24 32 -2C22 20 -18 20 -30 2Z", VerticalGradient({"#ffe07a", "#ff7a2e"}), 4.6) +
       OutlinedShape("M-8 -14C-4 -26 8 -26 12 -15Z", "#ffb03a", 3.6) + Ellipse(16, -5, 6, 6.6, "#fff", ink, 2.8) +
       Circle(17.6, -4.4, 3, ink) + Line("M24 5Q27 7 30 3", ink, 2.8) +
       OutlinedShape("M2 12L-9 5L-9 21ZM2 12L13 5L13 21Z", "#e8324a", 3))
          .Scaled(-1, 1)
          .At(0, -28, 4, 1.12);
  return {.id = CharacterNameID::TAKO_GODFATHER,
          .voice = "godfather",
          .body = Build::Octopus,
          .skin = "#8b93e6",
          .iris = "#6b4a2a",
          .brows = "#2a2348",
          .blush = false,
          .size = {1, 0.96},
          .eyes = Eye::Soft,
          .mouth = Mouth::Smirk,
          .armBack = {44, -80},
          .armFront = {-50, 124},
          .sleeve = {"#34345f", "#ffffff"},
          .back = chair,
          .torso = suit,
          .face = face,
          .hat = hat,
          .over = pet,
          .hatSway = 1};
}

static Fighter FortuneTeller() {
  Paint silk = VerticalGradient({"#ff6fb4", "#a3208c"});
  // A four-pointed star centred on the origin, reaching 7 units each way. Being centred, it can be
  // scaled and placed without drifting: at scale 1.1 it reaches 7.7. The scarf and the gown both
  // use it, so a change here shows on both.
  const char* star = "M0 -7l2 5 5 2 -5 2 -2 5 -2 -5 -5 -2 5 -2Z";
  Drawing veil = OutlinedShape(
                     "M-8 -216C-80 -216 -128 -176 -126 -120C-126 -80 -150 -40 -136 -4C-112 8 -94 -6 -84 0C-60 10 60 10 "
                     "84 0C96 -6 108 8 126 -4C136 -40 108 -80 104 -120C104 -176 60 -216 -8 -216Z",
                     silk, 5) +
                 Line("M-112 -110C-112 -70 -126 -44 -120 -16M92 -110C94 -70 108 -44 106 -16", "#ffc0e2", 4).Faded(0.7);
  // The eight coins follow the scarf's lower edge over the brow, so they need to move if that
  // curve does. Each earring is an unfilled circle stroked twice, ink 9 wide and then gold 4 wide,
  // leaving an ink border of 2.5 both inside and outside the gold.
  Drawing scarf =
      OutlinedShape(
          "M-104 -128C-112 -190 -60 -216 -8 -215C44 -214 88 -188 84 -128C78 -150 60 -166 34 -170C-10 -176 -60 -172 -82 "
          "-152C-92 -144 -98 -136 -104 -128Z",
          silk, 4.8) +
      DrawForEach([&](double x, double y, double s) { return Path(star, "#ffe9a8").At(x, y, 0, s); },
                  {{-64, -182, 1.1}, {-30, -198, 0.8}, {44, -190, 1}, {-88, -156, 0.8}}) +
      DrawForEach([&](double x, double y) { return Circle(x, y, 5, Gold(), ink, 3); },
                  {{-74, -155}, {-56, -163}, {-36, -168}, {-15, -170}, {6, -171}, {27, -169}, {47, -163}, {64, -153}}) +
      Circle(-94, -100, 10, "none", ink, 9) + Circle(-94, -100, 10, "none", gold, 4) +
      Circle(80, -98, 9, "none", ink, 9) + Circle(80, -98, 9, "none", gold, 4);
  // The star is shrunk to 0.8 and set between the horns first, then the outer At moves the moon
  // and star as one. Its lowest points land near y -28, just clear of the crescent's inner curve
  // at -22.
  Drawing moon =
      (OutlinedShape("M-34 -62C-52 -30 -34 2 0 2C34 2 52 -30 34 -62C36 -36 20 -22 0 -22C-20 -22 -36 -36 -34 -62Z",
                     Gold(), 5) +
       Line("M-35 -42C-36 -24 -24 -10 -8 -7", "#fff6c8", 4.4) +
       OutlinedShape("M0 -20L5 -6L19 -5L8 4L12 18L0 10L-12 18L-8 4L-19 -5L-5 -6Z", "#7fe9ff", 4.4).At(0, -42, 0, 0.8))
          .At(2, -206, 4);
  Drawing gown = OutlinedShape("M-36 -80C-58 -58 -72 -36 -80 -12C-48 2 48 2 80 -12C72 -36 58 -58 36 -80Z",
                               VerticalGradient({"#5a3fd0", "#2b1a78"}), 4.8) +
                 DrawForEach([&](double x, double y) { return Path(star, "#ffe9a8").At(x, y); },
                             {{-54, -22}, {-36, -44}, {62, -24}});
  // The opacity falls from 0.8 at the centre through 0.4 to 0 at the rim, so the glow fades out
  // without a visible edge.
  Paint aura = BoxRadial(0.5, 0.5, 0.5, {{0, "#fff6d8", 0.8}, {0.5, "#8ff2ff", 0.4}, {1, "#8ff2ff", 0}});
  // The glow comes first to stay behind everything, and its radius of 66 is twice the ball's 33.
  // The stand goes before the ball, whose bottom at y 29 overlaps the stand's top at 22 and makes
  // it look seated. The pale fish and the highlight come last so that they appear within the
  // glass.
  Drawing crystal = (Circle(0, -6, 66, aura) + OutlinedShape("M-24 22L24 22L34 38L-34 38Z", Gold(), 4.6) +
                     Circle(0, -4, 33, BallGradient({"#ffffff", "#b8f6ff", "#5fa8f0", "#6a3fd0"}), ink, 5) +
                     Path("M-12 4C-4 -8 10 -8 16 2L24 -5L24 11L16 5C10 14 -4 14 -12 4Z", "#fff").Faded(0.85) +
                     Circle(-4, 2, 2.4, "#3a2a90") + Line("M-22 -10C-20 -20 -12 -26 -4 -27", "#fff", 5.4))
                        .At(14, -38);
  // This character gives a pair of eye styles, so the two eyes differ; the others name a single
  // style.
  return {.id = CharacterNameID::TAKO_GYPSY,
          .voice = "fortune-teller",
          .body = Build::Octopus,
          .skin = "#bd8cff",
          .iris = "#12a89a",
          .brows = "#5a2a90",
          .lashes = true,
          .size = {0.96, 0.96},
          .eyes = {Eye::Sly, Eye::Wide},
          .mouth = Mouth::Smirk,
          .armBack = {70, 60},
          .armFront = {-66, -64},
          .sleeve = {"#5a3fd0", gold},
          .back = veil,
          .torso = gown,
          .hair = scarf,
          .hat = moon,
          .over = crystal,
          .hatSway = 0.2,
          .backSway = 0.3};
}

// Every call builds all six again, and the list keeps the order written here. Filling a vector
// from a braced list copies each element, so Fighter has to stay copyable. A new character needs
// its own function and an entry here.
std::vector<Fighter> OctopusesAtWork() { return {Hero(), Chef(), King(), Cop(), Godfather(), FortuneTeller()}; }
