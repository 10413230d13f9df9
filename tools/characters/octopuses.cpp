/*
 * Draws thirteen octopus characters as layered vector art and hands them out in a single list.
 * Each builder mixes its paints, stacks shapes with + so that later terms cover earlier ones, and
 * files the finished drawings into named slots of a Fighter, such as back, torso, hat or
 * propFront. Path strings follow SVG syntax with y growing downwards, so a hat near y = -200 sits
 * above a torso near y = -50. The builders keep no state between calls and do not depend on one
 * another; Octopuses calls them and fixes their order.
 */
#include "tools/characters/wardrobe.h"

// Brought his own wind for the cape.
static Fighter Hero() {
  Paint silk = BoxLinear(0, 0, 1, 1, {{0, "#ffd23f"}, {0.5, "#ff9f1c"}, {1, "#e2571e"}});
  // A member call binds tighter than +, so each Faded touches only the Line straight before it and
  // the cape itself stays solid. The fold lines come after the silk because they would vanish
  // under it otherwise.
  Drawing cloak =
      Inked(
          "M34 -86C-10 -96 -50 -96 -84 -88C-116 -82 -136 -92 -154 -108C-156 -84 -150 -66 -140 -54C-150 -48 -158 -46 "
          "-168 -46C-152 -24 -124 -12 -96 -14C-70 -10 -40 -8 -10 -16Z",
          silk, 5) +
      Line("M-40 -82C-70 -64 -104 -56 -132 -62M-24 -66C-50 -40 -84 -28 -120 -32", "#b83a16", 4.4).Faded(0.6) +
      Line("M-60 -88C-90 -80 -120 -82 -144 -92", "#fff0a0", 4).Faded(0.7);
  // The ink Line repeats the sash's upper curve, from -54 -40 to 54 -40, so only that edge gets an
  // outline. Change both strings together or the outline drifts off the colour. The emblem is two
  // discs on the same centre (4, -53): radius 6.4 over radius 13 leaves a yellow ring 6.6 wide.
  Drawing suit = Inked("M-34 -80C-44 -62 -52 -48 -56 -34C-34 -22 34 -22 56 -34C52 -48 44 -62 34 -80Z", "#e8324a", 4.8) +
                 Path("M-54 -40C-30 -29 30 -29 54 -40L57 -31C32 -19 -32 -19 -57 -31Z", "#ffd23f") +
                 Line("M-54 -40C-30 -29 30 -29 54 -40", ink, 3) + Circle(4, -53, 13, "#ffd23f", ink, 4) +
                 Circle(4, -53, 6.4, "#e8324a", ink, 2.8);
  // The mask is a solid shape with no eye holes, and the fighter still asks for Eye::Angry. It
  // therefore goes in the hair slot, as the head coverings of Ninja and Wrestler do, and not in
  // face, where the other octopuses put things worn in front of the eyes.
  Drawing mask = Inked(
                     "M-36 -142C-14 -156 8 -150 20 -146C34 -152 56 -152 68 -140C72 -126 66 -104 52 -100C38 -98 30 -108 "
                     "21 -112C12 -104 2 -96 -12 -98C-30 -102 -40 -124 -36 -142Z",
                     "#e8324a", 4.8) +
                 Line("M-30 -138C-14 -148 4 -146 14 -142", "#ff8f8a", 4);
  // Designated initialisers must follow the order in which Fighter declares its fields, so a new
  // entry has to go in its proper place or the code will not compile. A field that is left out
  // keeps its default. Hero is the only octopus here that sets rest.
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

// Serves one dish, very proudly.
static Fighter Chef() {
  // The hat is drawn around its own origin, with the brim near y = 2 and the puff reaching up to
  // about -100, and is then set on the head at (-14, -190) with a tilt of -8. The outer
  // parentheses matter: without them At would move only the last highlight and leave the rest at
  // the origin.
  Drawing toque =
      (Inked("M-34 2L-36 -26C-62 -28 -68 -62 -42 -70C-38 -96 4 -102 14 -84C34 -98 64 -82 56 -58C68 -40 54 -24 36 "
             "-26L34 2C14 9 -14 9 -34 2Z",
             Linen(), 5) +
       Line("M-18 -4L-20 -34M0 -2L0 -38M18 -4L20 -34", "#9fb2dc", 4).Faded(0.8) +
       Line("M-34 -14C-14 -6 14 -6 34 -14", "#9fb2dc", 3) + Line("M-42 -58C-40 -76 -22 -84 -12 -82", "#fff", 6))
          .At(-14, -190, -8);
  // Many runs the lambda once per brace group and joins the results, which puts a button at each
  // of the four listed points. The columns at x = -10 and 15 straddle the seam, which runs from x
  // = 2 to 4, so shift all three together.
  Drawing jacket =
      Inked("M-36 -80C-50 -60 -58 -42 -62 -26C-36 -12 36 -12 62 -26C58 -42 50 -60 36 -80Z", Linen(), 4.8) +
      Line("M2 -74C4 -50 4 -34 2 -18", "#8ea0cf", 3) +
      Many([&](double x, double y) { return Circle(x, y, 3, ink); }, {{-10, -52}, {-10, -36}, {15, -52}, {15, -36}});
  Drawing tie = Inked("M-40 -82C-18 -72 18 -72 40 -82L42 -72C18 -60 -18 -60 -42 -72Z", Scarlet(), 4.2) +
                Inked("M6 -66L-6 -50L8 -54L20 -48L14 -64Z", Scarlet(), 3.8);
  Drawing moustache = Path(
      "M21 -104C12 -114 -6 -114 -20 -98C-26 -90 -34 -92 -36 -98C-36 -82 -16 -78 0 -86C10 -90 16 -94 21 -98C27 -94 33 "
      "-90 43 -86C56 -80 72 -84 72 -98C69 -92 62 -91 58 -98C48 -113 30 -114 21 -104Z",
      "#3a2350", ink, 3.4);
  // Props for propFront are drawn upright with the grip over (0, 0) and get no At of their own,
  // here and in the five other octopuses that use the slot. The handle runs from y = 12 to -26
  // through that point. Its ink stroke of 13 lies under a brown one of 6.4, which leaves an
  // outline of 3.3 on each side; swapping the two would hide the wood.
  Drawing pan =
      Line("M0 12L0 -26", ink, 13) + Line("M0 12L0 -26", "#8a5530", 6.4) + Ellipse(0, -54, 33, 30, "#4a4f78", ink, 5) +
      Ellipse(0, -55, 23, 20, "#2c2f52") +
      Path("M-12 -58C-16 -70 2 -74 8 -68C20 -70 20 -54 12 -50C10 -42 -10 -42 -12 -50C-18 -52 -16 -56 -12 -58Z",
           "#fff") +
      Circle(0, -58, 6.4, "#ffb72b") + Circle(-2, -60, 2, "#fff2b0");
  // The moustache fills the place of the mouth, so mouth is None. The first sleeve colour is the
  // jacket's own Linen(), which keeps arm and torso looking like one garment.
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

// Owns a guitar with three strings and plays two.
static Fighter Rockstar() {
  Paint dye = Down({"#ffe45c", "#ff7a2e"});
  // The closing Faded applies to the light strands alone. The strands are open strokes inside the
  // outline, so if the outline is reshaped they need to move too or they will hang outside the
  // hair.
  Drawing mane = Inked(
                     "M70 -158C86 -172 82 -188 74 -198C66 -192 60 -192 54 -192C60 -210 50 -226 36 -234C30 -222 22 -218 "
                     "14 -216C12 -234 -4 -246 -24 -248C-24 -236 -30 -228 -36 -222C-50 -234 -72 -234 -88 -224C-80 -214 "
                     "-80 -206 -82 -198C-100 -200 -116 -188 -122 -172C-110 -172 -104 -164 -102 -156C-114 -150 -122 "
                     "-136 -120 -120C-110 -126 -102 -124 -96 -118C-96 -104 -88 -92 -76 -86C-72 -110 -70 -134 -56 "
                     "-152C-40 -150 -30 -160 -26 -168C-12 -158 6 -162 14 -172C26 -160 50 -160 70 -158Z",
                     dye, 5) +
                 Line(
                     "M-24 -236C-18 -222 -18 -206 -24 -192M-76 -220C-62 -212 -52 -200 -50 -186M-108 -180C-94 -180 -84 "
                     "-172 -80 -162M34 -224C34 -210 30 -198 24 -190M-104 -130C-94 -134 -86 -132 -80 -128",
                     "#fff4b0", 4.4)
                     .Faded(0.8);
  // The star is centred on the origin and reaches 19 units to either side. That lets At use the
  // centre of a lens as its position, and scaling does not shift it.
  const char* star = "M0 -19L5.5 -7L19 -6L9 3L12.5 16L0 9L-12.5 16L-9 3L-19 -6L-5.5 -7Z";
  // The bars come first so that the stars cover their ends. The near star is scaled by 1.5, so it
  // spans 4 - 28.5 to -4 + 28.5 around x = -4, that is -32.5 to 24.5. The far one is squeezed to
  // 1.36 across but 1.46 down, which makes it look turned away. These opaque stars stand in for
  // eyes, hence Eye::None below.
  Drawing shades =
      Line("M-40 -136L-8 -126M14 -126L26 -126", ink, 6) +
      (Inked(star, "#ff4da6", 5.4) + Line("M-7 -3L1 -11M-6 4L6 -8", "#ffd0ea", 3.4)).At(-4, -124, 0, 1.5) +
      (Inked(star, "#ff4da6", 5.4) + Line("M-7 -3L1 -11M-6 4L6 -8", "#ffd0ea", 3.4)).At(46, -124, 0, 1.36, 1.46);
  // Two separate halves leave the chest open between x = -6 and 6 at the neck and -16 and 16 at
  // the hem. The right half is the lighter one, and its colour is repeated in sleeve; change them
  // together.
  Drawing vest = Inked("M-34 -82C-50 -60 -58 -44 -62 -28C-44 -18 -28 -18 -16 -22L-6 -78Z", "#3a2170", 4.8) +
                 Inked("M34 -82C50 -60 58 -44 62 -28C44 -18 28 -18 16 -22L6 -78Z", "#4b2b8e", 4.8) +
                 Line("M-50 -36L-40 -30L-46 -26M50 -36L40 -30", "#ffd23f", 3);
  Paint body = BoxLinear(0, 0, 1, 1, {{0, "#ff6b8b"}, {0.5, "#f0284f"}, {1, "#9c0f46"}});
  // The guitar is built lying flat, with the neck along positive x and the strings 3 units either
  // side of y = 0, which keeps its coordinates simple. Only then does the final At tilt it by -24,
  // lifting the head end, and move it in front of the body at (14, -38). The strings are the last
  // term so that they run over the pickups and the bridge.
  Drawing guitar = (Line("M20 0L96 0", ink, 15) + Line("M20 0L94 0", "#f3c98a", 7.4) +
                    Inked("M90 -9L116 -15L120 10L92 9Z", "#3a2170", 4.4) +
                    Many([&](double x, double y) { return Circle(x, y, 2.6, "#ffe9a8"); },
                         {{99, -8}, {109, -10}, {100, 5}, {111, 5}}) +
                    Inked("M-44 0C-56 -26 -30 -36 -14 -24C-2 -16 8 -40 34 -34C24 -22 26 -12 26 0C26 12 24 24 36 36C10 "
                          "40 -2 18 -14 25C-30 36 -56 26 -44 0Z",
                          body, 5) +
                    Line("M-40 -8C-40 -20 -28 -24 -18 -18", "#ffc0cc", 4.6) + Rect(-6, -9, 7, 18, 2, "#fff", ink, 2.6) +
                    Rect(8, -9, 7, 18, 2, "#fff", ink, 2.6) + Rect(-30, -8, 8, 16, 2, "#ffd23f", ink, 2.8) +
                    Line("M-26 -3L92 -3M-26 3L92 3", "#fff", 1.2).Faded(0.8))
                       .At(14, -38, -24);
  // The guitar goes in over and is already placed in body coordinates, unlike a propFront drawing.
  // The arm values are picked to meet it, so moving the guitar means adjusting armBack and
  // armFront as well.
  return {.id = CharacterNameID::TAKO_ROCKSTAR,
          .voice = "rockstar",
          .body = Build::Octopus,
          .skin = "#9a63ff",
          .iris = "#fff",
          .size = {0.94, 1.02},
          .eyes = Eye::None,
          .mouth = Mouth::Laugh,
          .armBack = {112, 44},
          .armFront = {10, -84},
          .sleeve = {"#4b2b8e"},
          .torso = vest,
          .face = shades,
          .hat = mane,
          .over = guitar,
          .hatSway = 0.1};
}

// Is hiding, please look away.
static Fighter Ninja() {
  // This must stay equal to the .skin value below. The hood paints its eye opening with this tone,
  // so changing only one of them would leave a patch that does not match the arms.
  Tone skin = "#7487ff";
  // The hood reuses the head outline that Of returns for the octopus build, so it fits the head
  // exactly and follows any change to that shape. If .body ever names another build, this call has
  // to name the same one. The opening is no real hole: it is a shape painted over the hood, shaded
  // from a slightly darker skin tone at y = -146 to the plain one at y = -100.
  auto hood = [&] {
    Paint n = Down({"#4a4f9e", "#23234f"});
    return Path(Of(Build::Octopus).head, n) +
           Line("M-40 -84C-70 -90 -90 -112 -90 -142C-88 -176 -50 -200 -8 -200", "#7f86e0", 5).Faded(0.55) +
           Inked(
               "M-44 -134C-20 -150 52 -150 77 -138C80 -126 78 -114 72 -104C44 -98 -12 -98 -38 -106C-46 -114 -48 -124 "
               "-44 -134Z",
               Linear(0, -146, 0, -100, {{0, Mix(skin, Shade(skin, 0.36), 0.3)}, {1, skin}}), 4.6);
  };
  // The knot tails are drawn first so that the band covers their roots near x = -97. The steel
  // plate is made around the origin and its own parentheses let At move plate and ring together to
  // (24, -167), while the band stays where it was drawn.
  Drawing band =
      Inked(
          "M-96 -168C-116 -178 -134 -176 -150 -188C-148 -172 -138 -160 -120 -156C-130 -150 -142 -150 -152 -142C-138 "
          "-134 -114 -138 -96 -154Z",
          Scarlet(), 4.6) +
      Inked("M-97 -162C-60 -178 30 -184 72 -166C76 -160 78 -154 79 -148C30 -164 -50 -160 -99 -146Z", Scarlet(), 4.6) +
      (Inked("M-17 -9L17 -9L17 9L-17 9Z", Steel(), 4) + Circle(0, 0, 4, "none", ink, 3)).At(24, -167, 4);
  Drawing suit = Inked("M-36 -80C-50 -60 -56 -44 -60 -30C-36 -16 36 -16 60 -30C56 -44 50 -60 36 -80Z", "#2e2f66", 4.8) +
                 Line("M-26 -78L20 -30M26 -78L-10 -40", "#5a5fb8", 5) +
                 Line("M-56 -42C-30 -31 30 -31 56 -42", "#e8324a", 8);
  // The sword is drawn upright, then leaned by -40 and hung behind the shoulder at (-50, -120).
  // Scabbard and grip both use the wide ink stroke below a narrower coloured one, and the guard at
  // y = -84 covers the gap between them, from -78 to -88.
  Drawing sword = (Line("M0 40L0 -78", ink, 15) + Line("M0 40L0 -70", "#3c3f8a", 7.6) +
                   Rect(-13, -84, 26, 9, 3, Gold(), ink, 4) + Line("M0 -88L0 -116", ink, 13) +
                   Line("M0 -88L0 -116", "#e8324a", 6) + Line("M-3 -94L3 -98M-3 -103L3 -107", "#fff", 2.4))
                      .At(-50, -120, -40);
  // The ring at the end is a circle without fill, stroked twice: ink 7 wide, then steel 3 wide,
  // leaving 2 units of ink on each side and an open middle. The blade comes after the grip and
  // covers its upper end at y = -10.
  Drawing kunai = Circle(0, 16, 6, "none", ink, 7) + Circle(0, 16, 6, "none", "#c9d9ea", 3) +
                  Line("M0 8L0 -10", ink, 10) + Line("M0 8L0 -10", "#e8324a", 5) +
                  Inked("M0 -58L12 -22L0 -10L-12 -22Z", Steel(), 4.6) + Line("M0 -54L0 -14", "#7f93b8", 2.6);
  return {.id = CharacterNameID::TAKO_NINJA,
          .voice = "ninja",
          .body = Build::Octopus,
          .skin = "#7487ff",
          .iris = "#ffb72b",
          .blush = false,
          .size = {0.94, 0.93},
          .eyes = Eye::Angry,
          .mouth = Mouth::None,
          .armBack = {76, -80},
          .armFront = {-80, -50, 60},
          .sleeve = {"#2e2f66", "#e8324a"},
          .back = sword,
          .torso = suit,
          .hair = hood(),
          .hat = band,
          .propFront = kunai,
          .hatSway = 0.3};
}

// Rules as far as the robe reaches.
static Fighter King() {
  Paint velvet = Down({"#ff5a6e", "#a3123f"});
  // The four outer jewels sit exactly on corners of the crown's path: -56 -48, -16 -62, 26 -62 and
  // 62 -46. If a spike moves, its entry in this list must move by the same amount. Everything
  // shares one At, so the placement on the head needs no other change.
  Drawing crown =
      (Inked("M-44 4L-56 -48L-28 -26L-16 -62L4 -30L26 -62L36 -26L62 -46L50 4C24 14 -20 14 -44 4Z", Gold(), 5) +
       Line("M-41 -8C-18 1 22 1 47 -8", deepGold, 4) +
       Many([&](double x, double y, Tone c) { return Circle(x, y, 6, c, ink, 3.4); },
            {{-56, -48, "#ff5d7a"}, {-16, -62, "#7fe9ff"}, {26, -62, "#7fe9ff"}, {62, -46, "#ff5d7a"}}) +
       Circle(3, -13, 7.5, "#ff5d7a", ink, 3.4) + Circle(-22, -14, 4.6, "#7fe9ff", ink, 3) +
       Circle(28, -14, 4.6, "#7fe9ff", ink, 3))
          .At(-8, -194, -5);
  // Each fur spot is a small triangle built from its top point: for (1, -54) the relative steps go
  // to (4, -47), then to (-2, -47), and Z closes it. The spots follow the fur by hand-placed
  // points, three of them down the front panel at x = 1, so they do not move along when the trim
  // is reshaped.
  Drawing cloak = Inked("M-38 -82C-66 -62 -92 -32 -102 -4C-60 8 60 8 102 -4C92 -32 66 -62 38 -82Z", velvet, 5) +
                  Line("M-46 -62C-64 -42 -74 -26 -80 -10M46 -62C64 -42 74 -26 80 -10", "#7d0a36", 4).Faded(0.6) +
                  Inked("M-104 -8C-60 6 60 6 104 -8L106 6C60 19 -60 19 -106 6Z", Linen(), 4.4) +
                  Inked("M-12 -78L-10 4L12 4L14 -78Z", Linen(), 4.2) +
                  Many([&](double x, double y) { return Path(Way("M", x, y, "l3 7 -6 0Z"), ink); },
                       {{-76, 1}, {-48, 5}, {-24, 7}, {30, 6}, {54, 4}, {80, 0}, {1, -54}, {1, -34}, {1, -14}});
  // The short curve at the end is the king's mouth, since mouth is None. It is a quadratic with
  // its control point at y = -82, so it dips to -87, halfway between the control point and the
  // ends at -92. It has to stay after the beard to be visible.
  Drawing beard = Inked(
                      "M-24 -102C-14 -112 8 -112 21 -104C32 -112 50 -112 60 -100C66 -82 54 -56 36 -46C30 -42 24 -36 18 "
                      "-32C14 -40 4 -42 -4 -50C-20 -62 -28 -84 -24 -102Z",
                      Linen(), 4.6) +
                  Line("M2 -78C4 -66 10 -56 16 -50M38 -80C36 -70 30 -60 26 -54", "#9fb2dc", 3.6) +
                  Line("M9 -92Q21 -82 33 -92", ink, 4.4);
  Drawing collar =
      Inked("M-48 -84C-20 -68 20 -68 50 -84C58 -72 52 -60 40 -56C16 -48 -14 -48 -38 -56C-52 -60 -56 -74 -48 -84Z",
            Linen(), 4.6) +
      Many([&](double x, double y) { return Path(Way("M", x, y, "l3 7 -6 0Z"), ink); },
           {{-36, -70}, {-16, -64}, {44, -72}});
  // The pearl is drawn after the staff and hides its top; the gold cup comes last and covers the
  // seam where the two meet. The staff passes through the origin, which is where the hand holds
  // it.
  Drawing sceptre = Line("M0 30L0 -40", ink, 12) + Line("M0 30L0 -40", gold, 5.6) +
                    Circle(0, -54, 15, "#fffaf0", ink, 4.8) + Circle(-4, -58, 4.6, "#fff") +
                    Line("M-9 -49C-4 -43 6 -43 10 -50", "#e7b8d8", 4) +
                    Inked("M-11 -40L11 -40L7 -33L-7 -33Z", Gold(), 3.4);
  // The velvet paint serves both cloak and sleeve, so recolouring it once keeps them alike. The
  // white cuff colour goes with the fur trim.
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

// Laughs before the joke.
static Fighter Clown() {
  Paint dye = BoxRadial(0.4, 0.35, 0.7, {{0, "#ffb14a"}, {1, "#f0452e"}});
  // Wraps an outline in the shared hair paint and line width, so both tufts stay the same when the
  // dye changes.
  auto curl = [&](const char* way) { return Inked(way, dye, 5); };
  // The tufts are two separate shapes, one on each side of the head, and the gap between them
  // leaves the face free. In the shine marks the lower-case a is a relative arc: a10 10 0 0 1 12
  // -12 starts at (-108, -160) and ends at (-96, -172).
  Drawing curls = curl(
                      "M-84 -116C-102 -108 -120 -120 -118 -136C-134 -144 -134 -166 -118 -170C-116 -188 -94 -196 -82 "
                      "-184C-68 -192 -54 -180 -58 -166C-50 -150 -60 -130 -74 -130C-74 -124 -78 -118 -84 -116Z") +
                  Line("M-108 -160a10 10 0 0 1 12 -12M-104 -136a9 9 0 0 1 8 -9", "#ffe0a0", 4).Faded(0.8) +
                  curl(
                      "M72 -122C60 -126 56 -142 64 -150C56 -162 62 -180 76 -178C84 -190 102 -186 106 -172C120 -168 122 "
                      "-148 110 -142C112 -126 96 -114 84 -122C80 -118 76 -118 72 -122Z") +
                  Line("M80 -162a9 9 0 0 1 9 -9M92 -140a8 8 0 0 1 8 -7", "#ffe0a0", 4).Faded(0.8);
  // This drawing also carries two pink strokes, at x = -2 and 42, well above the nose. They are
  // part of the face slot too, so moving the nose by wrapping all of this in an At would drag them
  // along.
  Drawing nose =
      Circle(22, -103, 10.5, BoxRadial(0.35, 0.3, 0.8, {{0, "#ff9a8a"}, {0.5, "#f0284f"}, {1, "#a3123f"}}), ink, 4.2) +
      Circle(18.6, -107, 3, "#fff") + Line("M-2 -150L-2 -158M42 -149L42 -157", "#ff4da6", 5);
  // The lobes follow a shallow arc, lowest in the middle at y = -61 and highest at the sides at
  // -72, and alternate yellow and white. Each overlaps the one listed before it, so the order of
  // the list decides which edges show.
  Drawing ruff = Many(
      [](double x, double y, Tone c) {
        // One lobe hangs from (x - 11, y - 6) to (x + 11, y - 6). Its control points lie at y +
        // 12, but the curve itself only gets down to y + 7.5. For (-9, -61) that means from -67
        // down to -53.5. There is no Z, so the straight top edge is not part of the path and gets
        // no stroke.
        return Inked(Way("M", x - 11, y - 6, "C", x - 16, y + 12, x + 16, y + 12, x + 11, y - 6), c, 4);
      },
      {{-42, -72, "#ffd23f"},
       {-26, -65, "#fff"},
       {-9, -61, "#ffd23f"},
       {9, -61, "#fff"},
       {26, -65, "#ffd23f"},
       {42, -72, "#fff"}});
  // The blue suit is drawn whole and the yellow half is laid on top. The yellow path begins with
  // the same curve as the ink seam, 2 -74 to 2 -14, so the seam covers the join; edit both curves
  // alike.
  Drawing suit = Inked("M-36 -78C-52 -58 -62 -40 -66 -22C-36 -8 36 -8 66 -22C62 -40 52 -58 36 -78Z", "#3f6bff", 4.8) +
                 Path("M2 -74C4 -50 4 -32 2 -14C36 -10 50 -14 64 -22C60 -40 52 -56 38 -74Z", "#ffd23f") +
                 Line("M2 -74C4 -50 4 -32 2 -14", ink, 3) + Circle(2, -42, 6.5, "#f0284f", ink, 3.2) +
                 Circle(2, -25, 6.5, "#f0284f", ink, 3.2);
  Drawing cone = (Inked("M-15 2L-4 -46C-2 -51 5 -51 6 -46L17 2C8 8 -6 8 -15 2Z", Down({"#ff7ac0", "#d92a86"}), 4.8) +
                  Line("M-10 -16L12 -22M-7 -30L9 -34", "#fff", 4.6) + Circle(1, -52, 8, "#ffd23f", ink, 4))
                     .At(-14, -198, -14);
  Paint rubber = BoxRadial(0.35, 0.3, 0.8, {{0, "#d8ffb0"}, {0.45, "#53d04a"}, {1, "#0f8a53"}});
  // The string starts just below the hand at y = 4 and ends at (0, -52), the same point where the
  // balloon's outline starts. The knot is drawn after both to cover that joint.
  Drawing balloon = Line("M0 4C6 -16 -6 -30 0 -52", ink, 4) +
                    Inked("M0 -52C-28 -60 -32 -104 0 -106C32 -104 28 -60 0 -52Z", rubber, 5) +
                    Inked("M-6 -47L0 -55L6 -47Z", "#1c9b52", 3.4) + Line("M-15 -86C-14 -94 -8 -98 -3 -99", "#fff", 5);
  return {.id = CharacterNameID::TAKO_CLOWN,
          .voice = "clown",
          .body = Build::Octopus,
          .skin = "#8fd0ff",
          .iris = "#e0489a",
          .eyes = Eye::Open,
          .mouth = Mouth::Laugh,
          .armBack = {80, -128},
          .armFront = {-84, -60, 144},
          .sleeve = {"#ffd23f", "#f0284f"},
          .torso = suit,
          .hair = curls,
          .face = nose,
          .hat = cone,
          .neck = ruff,
          .propFront = balloon,
          .hatSway = 0.8};
}

// Brought the handlebars; the rest is on order.
static Fighter Biker() {
  Paint shell = Down({"#ff6a4a", "#b3173c"});
  // The strap is laid over the shell and the goggles over the strap, so the order of terms matters
  // here. Each spike starts at its listed point and steps to (x - 9, y - 2), the tip at (x - 7, y
  // - 24) and (x + 3, y - 4). For (-30, -213) the tip is at (-37, -237). The points follow the
  // dome by hand and need moving if its curve changes.
  Drawing helmet =
      Inked("M-97 -152C-96 -196 -52 -219 -8 -217C38 -215 72 -190 76 -154C34 -172 -50 -172 -97 -152Z", shell, 5) +
      Line("M-80 -172C-70 -194 -46 -206 -24 -208", "#ffc0a0", 6.4).Faded(0.85) +
      Path(
          "M-4 -214C-14 -200 -6 -194 -14 -184C-4 -182 -2 -176 -2 -168L20 -168C24 -178 14 -184 20 -192C28 -190 30 -200 "
          "24 -212Z",
          "#ffd23f") +
      Many([&](double x, double y) { return Inked(Way("M", x, y, "l-9 -2 2 -22 10 20Z"), Steel(), 3.6); },
           {{-58, -204}, {-30, -213}, {44, -205}}) +
      Rod("M-96 -154C-50 -174 34 -174 77 -156", "#4a3350", 8) + Circle(-6, -172, 16, Brass(), ink, 4.6) +
      Circle(-6, -172, 9.5, "#7fe9ff", ink, 3) + Circle(32, -170, 15, Brass(), ink, 4.6) +
      Circle(32, -170, 9, "#7fe9ff", ink, 3) + Line("M-10 -176L-6 -178M28 -174L32 -176", "#fff", 3.4);
  Paint fur = Down({"#ffb054", "#c9541f"});
  // The dark shape at the end is an open mouth painted onto the beard, which is why mouth is None
  // for this fighter. The two red bands tie the beard's strands and therefore come after the fur.
  Drawing beard =
      Inked(
          "M-36 -112C-20 -120 4 -116 21 -106C40 -116 60 -120 74 -110C86 -84 68 -58 52 -50C54 -34 48 -22 40 -14C34 -22 "
          "26 -32 24 -42C18 -42 14 -42 10 -44C8 -32 0 -22 -8 -16C-14 -24 -16 -36 -12 -50C-34 -60 -46 -88 -36 -112Z",
          fur, 4.8) +
      Line("M-18 -88C-14 -76 -8 -68 0 -62M58 -90C56 -78 50 -68 42 -62M20 -74L20 -54", "#8a3214", 3.6).Faded(0.7) +
      Rect(-13, -47, 17, 8, 3, "#e8324a", ink, 3.4) + Rect(32, -46, 17, 8, 3, "#e8324a", ink, 3.4) +
      Path("M8 -90Q21 -80 36 -91Q34 -76 21 -76Q10 -76 8 -90Z", "#7c1440", ink, 4);
  Drawing vest = Inked("M-36 -82C-54 -60 -62 -40 -66 -24C-40 -10 40 -10 66 -24C62 -40 54 -60 36 -82Z", "#392a58", 4.8);
  // Draws one side of the handlebars with its mirror and streamers. The drawing starts at x = 0,
  // so a scale of -1 flips it to the other side with no offset: a streamer tip at x = 149 lands at
  // -149. Passing any other number would stretch the side as well as placing it.
  auto grip = [&](double s) {
    return (Rod("M94 -84L102 -122", "#8fa0c4", 4, 6) + Ellipse(108, -130, 20, 13, Steel(), ink, 4.6) +
            Ellipse(108, -130, 13, 7.4, "#7fe9ff") + Line("M100 -131L106 -134", "#fff", 3) +
            Rod("M0 -26C46 -20 64 -44 78 -82L112 -84", "#c9d9ea", 8, 8) +
            Line("M22 -28C44 -32 58 -50 68 -74", "#fff", 2.6) +
            Many([&](const char* q, Tone c) { return Line(q, ink, 7) + Line(q, c, 3.6); },
                 {{"M132 -82L144 -66", "#ff4d86"}, {"M133 -84L149 -76", "#ffd23f"}, {"M133 -86L149 -88", "#7fe9ff"}}) +
            Rod("M106 -84L132 -84", "#5a3f78", 10, 8))
        .Scaled(s, 1);
  };
  // Both bars start at (0, -26), and the lamp is centred on that point and added last, which hides
  // the place where they join. The mirrored and plain sides are moved together by the final At, so
  // the handlebars stay symmetrical about x = 6.
  Drawing bars = (grip(-1) + grip(1) + Circle(0, -26, 26, Steel(), ink, 5) +
                  Circle(0, -26, 18, Round({"#ffffff", "#fff6a8", "#ffb91f"}), ink, 3.4) +
                  Line("M-9 -32C-7 -37 -3 -39 1 -39", "#fff", 4))
                     .At(6, 4);
  // The handlebars are held with both hands, so the two arm positions form a pair at x = 70 and
  // -70. The sleeve repeats the vest colour. hatSway is 0 here, unlike on the octopuses with loose
  // hats.
  return {.id = CharacterNameID::TAKO_BIKER,
          .voice = "biker",
          .body = Build::Octopus,
          .skin = "#2fb99a",
          .iris = "#d9661a",
          .brows = "#a8441a",
          .blush = false,
          .size = {1.05, 0.97},
          .eyes = Eye::Fierce,
          .mouth = Mouth::None,
          .armBack = {70, 30},
          .armFront = {-70, -32},
          .sleeve = {"#392a58", "#b9c3ee"},
          .torso = vest,
          .face = beard,
          .hat = helmet,
          .over = bars,
          .hatSway = 0,
          .battleSize = 0.92};
}

// Stops everything that moves, and most things that do not.
static Fighter Cop() {
  Paint navy = Down({"#4a63d8", "#222a80"});
  // The cap is layered from back to front: crown, band, peak, then badge. The peak must follow the
  // band because it overlaps its lower edge. The whole cap is drawn around its own origin and
  // placed by a single At.
  Drawing cap =
      (Inked("M-62 2C-112 -22 -104 -62 -60 -66C-20 -76 50 -76 80 -62C114 -46 106 -10 66 2C20 12 -20 12 -62 2Z", navy,
             5) +
       Line("M-88 -38C-84 -52 -64 -56 -44 -58", "#9fb4ff", 6).Faded(0.8) +
       Inked("M-62 -14C-24 -2 24 -2 66 -14L68 8C26 20 -22 20 -62 8Z", "#1d2366", 4.4) +
       Inked("M-20 10C10 14 50 10 68 2C92 4 104 14 100 22C70 32 20 30 -20 10Z", "#15194a", 4.6) +
       Line("M40 17C60 18 78 16 88 14", "#8d9fe8", 4) +
       Inked("M8 -52L32 -52C38 -34 32 -18 20 -10C8 -18 2 -34 8 -52Z", Gold(), 4.2) +
       Path("M20 -44l3 8 8 .6 -6 5 2 8 -7 -4.4 -7 4.4 2 -8 -6 -5 8 -.6Z", "#fff"))
          .At(-10, -180, -8);
  Drawing whistle = Inked("M16 -100L46 -104L48 -96C58 -90 56 -74 44 -74C34 -74 30 -82 31 -90L16 -90Z", Gold(), 4.2) +
                    Circle(43, -85, 4.4, ink) + Line("M62 -106L72 -112M66 -94L78 -94M62 -82L72 -76", "#fff", 5);
  // After an l, further number pairs are more relative steps, so the star badge depends on its
  // starting point alone: from (-36, -62) it goes to its top at (-32, -70) and on round. To move
  // it, change only the M pair. The buckle spans x = -8 to 12 and is centred on 2, right below the
  // tip of the tie.
  Drawing coat = Inked("M-36 -82C-54 -60 -62 -40 -66 -22C-40 -8 40 -8 66 -22C62 -40 54 -60 36 -82Z", navy, 4.8) +
                 Inked("M-12 -78L2 -40L18 -78Z", "#dfe9ff", 3.8) +
                 Inked("M-4 -70L10 -70L6 -44L2 -38L-2 -44Z", "#1d1d52", 3) +
                 Path("M-62 -40C-34 -28 34 -28 62 -40L66 -28C36 -16 -36 -16 -66 -28Z", "#15194a") +
                 Rect(-8, -36, 20, 15, 3, Gold(), ink, 3.4) +
                 Inked("M-36 -62l4 -8 4 8 8 1 -6 6 2 8 -8 -4 -8 4 2 -8 -6 -6Z", Gold(), 3);
  // The sign is three discs on one centre, painted from large to small: radius 38 in ink, 33.5 in
  // white and 27.5 in red. That leaves an ink rim 4.5 wide and a white ring 6 wide. In any other
  // order the largest disc would cover the rest.
  Drawing paddle = Rod("M0 34L0 -30", "#fff", 7, 8) + Line("M0 24L0 30M0 4L0 10", "#e8324a", 7) +
                   Circle(0, -64, 38, ink) + Circle(0, -64, 33.5, "#fff") + Circle(0, -64, 27.5, Scarlet()) +
                   Rect(-18, -71, 36, 13, 4, "#fff") + Line("M-20 -78C-16 -84 -10 -87 -4 -88", "#ffc0b8", 4);
  // The arm poses are shared constants that Nerd uses as well, so changing either constant moves
  // both characters. The whistle takes the place of a mouth.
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

// Strokes his goldfish and knows where you live.
static Fighter Godfather() {
  Paint plush = Down({"#d63a5e", "#6e1040"});
  // Builds one armrest. A width scale of -1 mirrors it before it is moved to x, so one outline
  // serves both sides: arm(1, -112) reaches its inner edge at -112 + 34 = -78, and arm(-1, 100) at
  // 100 - 34 = 66.
  auto arm = [&](double sx, double x) {
    return (Inked("M-20 -4L-24 -50C-44 -58 -44 -92 -16 -92C2 -92 8 -78 6 -68L34 -68L34 -4Z", plush, 5) +
            Circle(-16, -71, 10, Gold(), ink, 3.6) + Line("M-10 -42L-9 -14", "#ff9ab0", 4).Faded(0.6))
        .At(x, 0, 0, sx, 1);
  };
  // The armrests come first so that the chair back covers their inner edges. The frame is a full
  // gold shape and the plush panel a smaller one on top, and the visible difference between the
  // two is the gold border. The studs are placed by hand along the panel, slightly inside its
  // edge.
  Drawing chair = arm(1, -112) + arm(-1, 100) +
                  Inked(
                      "M-96 -8L-100 -150C-124 -170 -124 -216 -96 -226C-86 -250 -40 -262 -6 -262C30 -262 74 -250 84 "
                      "-226C112 -216 112 -170 88 -150L84 -8Z",
                      Gold(), 5) +
                  Inked(
                      "M-84 -10L-88 -156C-108 -172 -106 -206 -86 -212C-76 -236 -38 -246 -6 -246C26 -246 64 -236 74 "
                      "-212C94 -206 96 -172 76 -156L72 -10Z",
                      plush, 4.4) +
                  Many([&](double x, double y) { return Circle(x, y, 5, "#ff9ab0", ink, 2.8); },
                       {{-66, -214}, {-28, -226}, {14, -226}, {54, -214}, {-90, -186}, {78, -186}}) +
                  Circle(-6, -262, 10, Gold(), ink, 4.4);
  Paint felt = Down({"#565a86", "#26274c"});
  // The brim is drawn after crown and ribbon and hides their lower edges, so those can end
  // roughly. The highlight on the brim has to follow it for the same reason.
  Drawing hat =
      (Inked("M-58 2C-64 -36 -52 -58 -32 -58C-16 -60 -8 -48 4 -48C14 -50 26 -62 42 -54C60 -46 60 -24 56 2Z", felt, 5) +
       Line("M-48 -42C-52 -32 -52 -24 -50 -16", "#a8acd8", 5).Faded(0.8) +
       Path("M-59 -16C-24 -4 24 -4 57 -16L57 4C24 14 -24 14 -59 4Z", "#fff6e0") +
       Line("M-59 -16C-24 -4 24 -4 57 -16", ink, 3.2) +
       Inked("M-94 -6C-66 6 60 6 92 -12C96 14 50 24 0 24C-56 24 -92 16 -94 -6Z", felt, 5) +
       Line("M-74 6C-44 13 0 14 30 12", "#a8acd8", 4).Faded(0.7))
          .At(-12, -180, -9);
  // Shirt, tie and flower are stacked onto the jacket in that order. The flower is built around
  // the origin, and its parentheses let At carry petals and centre together to the lapel at (-34,
  // -58).
  Drawing suit = Inked("M-36 -82C-58 -60 -68 -36 -74 -14C-44 0 44 0 74 -14C68 -36 58 -60 36 -82Z", "#34345f", 4.8) +
                 Line("M-48 -56L-58 -14M-34 -66L-40 -10M34 -66L40 -10M48 -56L58 -14", "#7f84b8", 2.6).Faded(0.8) +
                 Inked("M-20 -80L2 -30L24 -80Z", "#fff", 4) +
                 Inked("M-6 -74L10 -74L6 -46L2 -38L-2 -46Z", "#e8324a", 3.2) +
                 (Petals(5, 5, 4.6, "#ff5f7c", 2.6) + Circle(0, 0, 3, "#ffe0e8")).At(-34, -58);
  Drawing face =
      Path("M21 -104C12 -108 2 -106 -8 -100C4 -98 14 -98 21 -101C28 -98 38 -98 50 -100C40 -106 30 -108 21 -104Z",
           "#2a2348", ink, 2.4);
  // The fish is drawn facing right, with its eye at x = 16, and Scaled(-1, 1) turns it to face
  // left, putting the eye at -16. The flip comes before the tilt of 4 and the enlargement by 1.12,
  // so the tilt is not mirrored with it. The bow consists of two triangles in one path that meet
  // at (2, 12).
  Drawing pet = (Inked("M-26 0C-44 -16 -50 -14 -50 -10C-46 -2 -46 4 -50 12C-48 16 -38 12 -26 4Z", "#ffb03a", 4.2) +
                 Inked("M-30 2C-20 -20 18 -24 32 -2C22 20 -18 20 -30 2Z", Down({"#ffe07a", "#ff7a2e"}), 4.6) +
                 Inked("M-8 -14C-4 -26 8 -26 12 -15Z", "#ffb03a", 3.6) + Ellipse(16, -5, 6, 6.6, "#fff", ink, 2.8) +
                 Circle(17.6, -4.4, 3, ink) + Line("M24 5Q27 7 30 3", ink, 2.8) +
                 Inked("M2 12L-9 5L-9 21ZM2 12L13 5L13 21Z", "#e8324a", 3))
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

// Sees the end of the match and will not tell.
static Fighter FortuneTeller() {
  Paint silk = Down({"#ff6fb4", "#a3208c"});
  // A four-pointed star around the origin: the relative steps run from (0, -7) over (2, -2) to (7,
  // 0) and on round. Because it is centred, it can be scaled without drifting from the spot it is
  // placed on. Scarf and gown share it.
  const char* star = "M0 -7l2 5 5 2 -5 2 -2 5 -2 -5 -5 -2 5 -2Z";
  Drawing veil = Inked(
                     "M-8 -216C-80 -216 -128 -176 -126 -120C-126 -80 -150 -40 -136 -4C-112 8 -94 -6 -84 0C-60 10 60 10 "
                     "84 0C96 -6 108 8 126 -4C136 -40 108 -80 104 -120C104 -176 60 -216 -8 -216Z",
                     silk, 5) +
                 Line("M-112 -110C-112 -70 -126 -44 -120 -16M92 -110C94 -70 108 -44 106 -16", "#ffc0e2", 4).Faded(0.7);
  // The third number in each star entry is its scale, so 1.1 gives a star reaching 7.7 units from
  // its centre. The coins are spaced by hand along the scarf's lower edge. Each earring is an
  // unfilled circle stroked in ink 9 wide and then in gold 4 wide, which leaves 2.5 of ink on
  // either side.
  Drawing scarf =
      Inked(
          "M-104 -128C-112 -190 -60 -216 -8 -215C44 -214 88 -188 84 -128C78 -150 60 -166 34 -170C-10 -176 -60 -172 -82 "
          "-152C-92 -144 -98 -136 -104 -128Z",
          silk, 4.8) +
      Many([&](double x, double y, double s) { return Path(star, "#ffe9a8").At(x, y, 0, s); },
           {{-64, -182, 1.1}, {-30, -198, 0.8}, {44, -190, 1}, {-88, -156, 0.8}}) +
      Many([&](double x, double y) { return Circle(x, y, 5, Gold(), ink, 3); },
           {{-74, -155}, {-56, -163}, {-36, -168}, {-15, -170}, {6, -171}, {27, -169}, {47, -163}, {64, -153}}) +
      Circle(-94, -100, 10, "none", ink, 9) + Circle(-94, -100, 10, "none", gold, 4) +
      Circle(80, -98, 9, "none", ink, 9) + Circle(80, -98, 9, "none", gold, 4);
  // The two placements nest: the star is first shrunk to 0.8 and set at (0, -42) between the horns
  // of the moon, then the outer At moves and tilts moon and star as one. The star ends up near (5,
  // -248).
  Drawing moon =
      (Inked("M-34 -62C-52 -30 -34 2 0 2C34 2 52 -30 34 -62C36 -36 20 -22 0 -22C-20 -22 -36 -36 -34 -62Z", Gold(), 5) +
       Line("M-35 -42C-36 -24 -24 -10 -8 -7", "#fff6c8", 4.4) +
       Inked("M0 -20L5 -6L19 -5L8 4L12 18L0 10L-12 18L-8 4L-19 -5L-5 -6Z", "#7fe9ff", 4.4).At(0, -42, 0, 0.8))
          .At(2, -206, 4);
  Drawing gown =
      Inked("M-36 -80C-58 -58 -72 -36 -80 -12C-48 2 48 2 80 -12C72 -36 58 -58 36 -80Z", Down({"#5a3fd0", "#2b1a78"}),
            4.8) +
      Many([&](double x, double y) { return Path(star, "#ffe9a8").At(x, y); }, {{-54, -22}, {-36, -44}, {62, -24}});
  // The third number of a stop is its opacity. It falls from 0.8 through 0.4 to 0 at the rim, so
  // the glow fades out with no visible edge; a last stop above 0 would show the disc's outline.
  Paint aura = BoxRadial(0.5, 0.5, 0.5, {{0, "#fff6d8", 0.8}, {0.5, "#8ff2ff", 0.4}, {1, "#8ff2ff", 0}});
  // The glow has radius 66, twice that of the ball, and comes first so that it shines from behind.
  // The ball follows the stand and hides its upper edge, and the fish-shaped mark and highlight
  // sit on the glass.
  Drawing crystal = (Circle(0, -6, 66, aura) + Inked("M-24 22L24 22L34 38L-34 38Z", Gold(), 4.6) +
                     Circle(0, -4, 33, Round({"#ffffff", "#b8f6ff", "#5fa8f0", "#6a3fd0"}), ink, 5) +
                     Path("M-12 4C-4 -8 10 -8 16 2L24 -5L24 11L16 5C10 14 -4 14 -12 4Z", "#fff").Faded(0.85) +
                     Circle(-4, 2, 2.4, "#3a2a90") + Line("M-22 -10C-20 -20 -12 -26 -4 -27", "#fff", 5.4))
                        .At(14, -38);
  // The eyes take a pair here, Sly and Wide, where the other octopuses give one kind for both. The
  // veil goes in back and the scarf in hair, both in the same silk, so that the head comes between
  // them.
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

// Plays one chord, for peace.
static Fighter Hippie() {
  Paint locks = Down({"#ffd27a", "#d9812e"});
  Drawing hair =
      Inked(
          "M-100 -150C-124 -120 -110 -84 -126 -44C-112 -34 -98 -46 -92 -36C-78 -40 -74 -60 -70 -80C-88 -96 -98 -120 "
          "-100 -150Z",
          locks, 4.8) +
      Inked("M78 -148C98 -120 88 -84 102 -48C90 -38 78 -48 70 -40C60 -48 58 -66 56 -80C70 -96 78 -120 78 -148Z", locks,
            4.8) +
      Line("M-104 -112C-102 -90 -108 -70 -110 -54M84 -108C84 -88 88 -72 90 -58", "#a8561a", 3.4).Faded(0.6);
  // Mind the argument order: scale comes before rotation here, but At takes rotation first.
  // flower(76, -158, c, 0.84, 10) becomes At(76, -158, 10, 0.84). The yellow centre is added after
  // the petals to cover the point where they meet.
  auto flower = [&](double x, double y, Tone c, double s, double r) {
    return (Petals(6, 12.5, 10.5, c, 4) + Circle(0, 0, 9, Gold(), ink, 3.6) + Circle(-2.6, -3, 2.4, "#fff"))
        .At(x, y, r, s);
  };
  // The stem is drawn first and the flowers cover it. The middle flower is the largest, at 1.28,
  // and is added last, so it lies in front of its neighbours.
  Drawing crown = Line("M-98 -156C-60 -186 44 -186 78 -154", ink, 14) +
                  Line("M-98 -156C-60 -186 44 -186 78 -154", "#3f9a3c", 7) + flower(-92, -160, "#ff9fd0", 0.86, 0) +
                  flower(76, -158, "#8fd8ff", 0.84, 10) + flower(-56, -184, "#ffffff", 1.06, 12) +
                  flower(46, -184, "#ffb45c", 1.02, 20) + flower(-6, -194, "#ff6f9f", 1.28, 0);
  // The bridge runs from x = 14 to 26 and is drawn before the lenses, whose edges at -4 + 21 = 17
  // and 46 - 19.5 = 26.5 cover or touch its ends. The lenses are solid, so the fighter has no eyes
  // of its own.
  Drawing shades = Rod("M14 -126L26 -126", "#ffc93c", 3.4, 6) +
                   Many(
                       [&](double x, double r, Tone c) {
                         // The gold ring is 2.4 smaller in radius than the lens so that it lies
                         // just inside the ink rim: 18.6 for the lens of 21. The glint runs from
                         // (x - 10, -122) to (x - 2, -130) and is the only part that Faded
                         // affects.
                         return Circle(x, -124, r, c, ink, 5) + Circle(x, -124, r - 2.4, "none", "#ffc93c", 3) +
                                Line(Way("M", x - 10, -122, "l8 -8"), "#fff", 4).Faded(0.9);
                       },
                       {{-4, 21, "#ff8ac0"}, {46, 19.5, "#ffb45c"}});
  Drawing vest =
      Inked("M-36 -82C-54 -60 -62 -42 -66 -24C-40 -10 40 -10 66 -24C62 -42 54 -60 36 -82Z",
            Down({"#ff9fd0", "#ffe07a", "#5fe0d0"}), 4.8) +
      Inked("M-36 -82C-54 -60 -64 -40 -70 -18L-60 -24L-54 -14L-46 -22L-38 -12L-30 -20L-14 -78Z", "#a8663a", 4.4) +
      Inked("M36 -82C54 -60 64 -40 70 -18L60 -24L54 -14L46 -22L38 -12L30 -20L18 -78Z", "#a8663a", 4.4);
  // The lute is built flat with its neck along negative x. Turned(24) then swings it around the
  // origin, near the sound hole, which raises the far end of the neck, and At moves it into the
  // lap afterwards. The strings start at x = 22, on the bridge that spans 20 to 27, and are added
  // last to run over hole and neck.
  Drawing lute = (Line("M0 0L-124 0", ink, 19) + Line("M0 0L-122 0", "#8a4a2a", 11) +
                  Inked("M-116 -11L-150 -17L-154 13L-118 11Z", "#5e2c1c", 4.6) +
                  Many([&](double x, double y) { return Circle(x, y, 4.4, "#fffaf0", ink, 3); },
                       {{-128, -20}, {-143, -22}, {-130, 18}, {-145, 19}}) +
                  Circle(4, 0, 43, Round({"#ffe6a8", "#f5a94a", "#a84e1c"}), ink, 5) +
                  Circle(4, 0, 34, "none", "#8a3f18", 2.6).Faded(0.5) + Circle(-4, 0, 11, "#5e2414", ink, 3) +
                  Rect(20, -13, 7, 26, 2, "#5e2c1c", ink, 2.8) +
                  Line("M22 -5L-140 -5M22 0L-140 0M22 5L-140 5", "#fff", 1.4).Faded(0.9))
                     .Turned(24)
                     .At(4, -34);
  return {.id = CharacterNameID::TAKO_HIPPIE,
          .voice = "hippie",
          .body = Build::Octopus,
          .skin = "#6fdc9a",
          .iris = "#8a4fd8",
          .size = {0.96, 1},
          .eyes = Eye::None,
          .mouth = Mouth::Grin,
          .armBack = {100, 36},
          .armFront = {-58, 122},
          .sleeve = {"#ffe07a", "#ff9fd0"},
          .torso = vest,
          .hair = hair,
          .face = shades,
          .hat = crown,
          .over = lute,
          .hatSway = 0.3};
}

// Has read about fighting.
static Fighter Nerd() {
  // Draws one closed book standing on y, with height measured upwards, then tilts it by r around
  // the middle of its base. Note that y comes before x in the arguments.
  auto book = [&](double y, double x, double w, double h, Tone c, double r) {
    // For w = 116 and h = 21 the cover spans x = -58 to 58. The pages start at 58 - 12 = 46 and
    // are 13 wide, so they stick out by 1, and 4.4 of cover remains above and below them. The
    // spine mark sits at x = -45 and the title line runs from -34 to 38, so a much narrower book
    // would squeeze or reverse the title.
    return (Rect(-w / 2, -h, w, h, 4, c, ink, 4.8) + Rect(w / 2 - 12, -h + 4.4, 13, h - 8.8, 1, "#fff6e0", ink, 3) +
            Line(Way("M", -w / 2 + 13, -h + 3, "l0 ", h - 6), Light(c, 0.5), 4.4) +
            Line(Way("M", -w / 2 + 24, -h + 6, "L", w / 2 - 20, -h + 6), "#fff", 3).Faded(0.5))
        .At(x, y, r);
  };
  // Each book rests on the one listed before it: the first stands at 2 and is 21 high, so its top
  // is at -19, where the second stands; that one is 18 high and ends at -37, and the third stands
  // at -36. Changing a height means shifting everything above it, including the apple at -54.
  Drawing books =
      (book(2, 0, 116, 21, "#e8435f", 0) + book(-19, 8, 100, 18, "#ffb91f", 2) + book(-36, -5, 108, 20, "#2fb36a", -3) +
       (Inked("M0 -24C-10 -34 -26 -26 -24 -10C-22 6 -8 6 0 2C8 6 22 6 24 -10C26 -26 10 -34 0 -24Z", Scarlet(), 4.8) +
        Rod("M0 -24L4 -38", "#7a4a22", 3, 5) +
        Inked("M4 -32C12 -44 24 -40 26 -36C20 -28 10 -28 4 -32Z", "#6cc24a", 3.4) +
        Line("M-15 -12C-15 -18 -12 -21 -9 -22", "#ffc8c0", 4.6))
           .At(4, -54, 6, 0.8))
          .At(-12, -188, -4);
  // The glass is a separate circle at 0.22 opacity so that the wide eyes remain visible through
  // it, while the rim is stroked on its own and keeps full strength. Fading the whole lens would
  // wash out the rim. The ink of 11.5 below the red 5.4 leaves about 3 of outline on each side.
  auto lens = [&](double x, double r) {
    return Circle(x, -124, r, "#dff6ff").Faded(0.22) + Circle(x, -124, r, "none", ink, 11.5) +
           Circle(x, -124, r, "none", "#e8543a", 5.4) +
           Line(Way("M", x - r + 7, -124 + 3, "l10 -12"), "#fff", 4.4).Faded(0.95);
  };
  // The rims meet near x = 22, at -5 + 28 and 47 - 25, and the white tape from 15 to 30 covers
  // that spot. The last rectangle and line are the front teeth: the gap at 21.5 is the middle of
  // the box, 13 + 17 / 2, so it needs recomputing if the box changes.
  Drawing specs = Rod("M-30 -130L-94 -140", "#e8543a", 5, 6) + lens(-5, 28) + lens(47, 25) +
                  Rect(15, -131, 15, 13, 2, "#fff", ink, 3.4) + Rect(13, -92, 17, 10, 1, "#fff", ink, 3.6) +
                  Line("M21.5 -92L21.5 -82", ink, 2.6);
  // For the diamonds x is the left corner and not the centre: -52 covers -52 to -34 and the next
  // one -32 to -14. The free space up to 16 is left for the shirt, which is drawn afterwards
  // together with the bow tie.
  Drawing vest = Inked("M-36 -82C-54 -60 -62 -42 -66 -24C-40 -10 40 -10 66 -24C62 -42 54 -60 36 -82Z",
                       Down({"#ffd84d", "#e8922a"}), 4.8) +
                 Many([&](double x) { return Path(Way("M", x, -36, "l9 -9 9 9 -9 9Z"), "#e8543a").Faded(0.9); },
                      {{-52}, {-32}, {16}, {36}}) +
                 Inked("M-20 -80L2 -46L24 -80Z", "#fff", 4) +
                 Inked("M2 -66L-15 -76L-15 -56ZM2 -66L19 -76L19 -56Z", "#2f6bea", 4) +
                 Circle(2, -66, 4.4, "#9fc4ff", ink, 2.8);
  Drawing pencil = Inked("M-9 30L-9 -56L0 -80L9 -56L9 30Z", "#ffcb1f", 4.8) + Path("M-8 -56L0 -78L8 -56Z", "#ffe9c8") +
                   Path("M-3.4 -68L0 -78L3.4 -68Z", ink) + Line("M-3 -50L-3 20", "#fff0a0", 3) +
                   Rect(-9, 22, 18, 9, 0, Steel(), ink, 3.6) + Rect(-9, 30, 18, 13, 4, "#ff8fb0", ink, 4);
  return {.id = CharacterNameID::TAKO_NERD,
          .voice = "nerd",
          .body = Build::Octopus,
          .skin = "#8ad4ff",
          .iris = "#2f9e6b",
          .brows = "#2a4a8a",
          .size = {0.93, 1.02},
          .eyes = Eye::Wide,
          .mouth = Mouth::None,
          .armBack = octopusHandOnHip,
          .armFront = octopusHandUp,
          .sleeve = {"#ffffff", "#c9d4ee"},
          .torso = vest,
          .face = specs,
          .hat = books,
          .propFront = pencil,
          .hatSway = 1,
          .battleSize = 0.92};
}

// Signs autographs with his horns.
static Fighter Wrestler() {
  // Uses the head outline of the octopus build as Ninja's hood does, so build and .body must agree
  // here too. The gold crest has no outline of its own; the ink Line follows only its sides and
  // point and leaves the top open at the edge of the head. The pale areas for eyes and mouth are
  // painted on, not cut out, and therefore have to come after the mask colour.
  auto mask = [&] {
    Paint k = Down({"#ff5f5c", "#a80f3c"});
    return Path(Of(Build::Octopus).head, k) + Line("M-88 -140C-86 -170 -54 -196 -14 -199", "#ffb0a0", 6).Faded(0.8) +
           Path("M-14 -206C-22 -186 -10 -168 20 -150C42 -166 50 -184 36 -204Z", gold) +
           Line("M-14 -205C-22 -186 -10 -168 20 -150C42 -166 50 -184 36 -203", ink, 3.4) +
           Many([&](const char* d) { return Inked(d, "#fff6e0", 4.6); },
                {{"M-34 -132C-28 -154 12 -152 19 -134C18 -108 -2 -98 -16 -102C-30 -106 -38 -120 -34 -132Z"},
                 {"M23 -134C28 -152 60 -152 66 -132C68 -118 58 -102 46 -100C32 -98 22 -112 23 -134Z"}}) +
           Inked("M-2 -96C8 -104 34 -104 44 -96C50 -84 40 -77 21 -77C4 -77 -8 -84 -2 -96Z", "#fff6e0", 4.4);
  };
  // One horn leaning right, with its tip at (26, -70). A width scale of -1 mirrors it before the
  // move, so horn(-1, -74, -178) has its tip at (-100, -248) and horn(1, 56, -182) at (82, -252).
  auto horn = [&](double sx, double x, double y) {
    return (Inked("M-14 12C-16 -10 16 -26 26 -70C50 -42 48 0 18 18Z", Down({"#ffffff", "#ffe0a0", "#c9863a"}), 5) +
            Line("M-6 -2C4 2 14 8 20 14M8 -16C18 -12 26 -6 30 0", "#a8662a", 3.6).Faded(0.7) +
            Line("M28 -52C30 -38 28 -28 24 -20", "#fff", 4.4))
        .At(x, y, 0, sx, 1);
  };
  Drawing horns = horn(-1, -74, -178) + horn(1, 56, -182);
  // The At in the middle belongs only to the buckle in parentheses and centres it on x = 2. Suit,
  // strap and studs are already in body coordinates; the studs at -50 and 54 lie 52 units to
  // either side of the buckle.
  Drawing belt =
      Inked("M-36 -78C-48 -62 -56 -46 -60 -34C-36 -20 36 -20 60 -34C56 -46 48 -62 36 -78Z",
            Down({"#5f9bff", "#2f55d0"}), 4.8) +
      Line("M-30 -70C-20 -58 -6 -58 2 -66C10 -58 24 -58 32 -70", "#1d3aa8", 4.4).Faded(0.8) +
      Inked("M-64 -44C-34 -32 34 -32 64 -44L68 -18C36 -6 -36 -6 -68 -18Z", "#3a2350", 4.8) +
      (Inked("M-34 -14C-22 -24 22 -24 34 -14C42 0 34 18 22 20C8 26 -8 26 -22 20C-34 18 -42 0 -34 -14Z", Gold(), 5) +
       Path("M0 -15l4.6 10 11 1 -8 7.4 2.4 11 -10 -5.6 -10 5.6 2.4 -11 -8 -7.4 11 -1Z", "#fffbe0", ink, 3))
          .At(2, -26) +
      Many([&](double x, double y) { return Circle(x, y, 5.4, Gold(), ink, 3); }, {{-50, -24}, {54, -24}});
  return {.id = CharacterNameID::TAKO_WRESTLER,
          .voice = "wrestler",
          .body = Build::Octopus,
          .skin = "#4f8dff",
          .iris = "#e8324a",
          .blush = false,
          .size = {1.08, 0.95},
          .eyes = Eye::Angry,
          .mouth = Mouth::Teeth,
          .armBack = {104, 72},
          .armFront = {-104, -76},
          .torso = belt,
          .hair = mask(),
          .hat = horns,
          .hatSway = 0};
}

// Builds every fighter anew on each call, in the order written, and the vector keeps that order. A
// new builder is static and so reaches other code only by being listed here. The elements of a
// braced list are copied into the vector, so callers that need the fighters often do better to
// keep the result.
std::vector<Fighter> Octopuses() {
  return {Hero(), Chef(),      Rockstar(),      Ninja(),  King(), Clown(),   Biker(),
          Cop(),  Godfather(), FortuneTeller(), Hippie(), Nerd(), Wrestler()};
}
