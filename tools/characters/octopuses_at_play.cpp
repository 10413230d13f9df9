/*
 * Builds seven octopus fighters as plain data: each static function composes vector drawings from
 * SVG path strings and returns them in a Fighter, and OctopusesAtPlay collects the results into
 * one vector. Drawings are joined with +, and later operands paint over earlier ones, so the order
 * of a sum decides what hides what. Clothes and headgear use body coordinates with y growing
 * downwards, so more negative means higher, while held props are drawn around their own origin.
 * The builders share no mutable state and can run in any order.
 */
#include "tools/characters/wardrobe.h"

static Fighter Rockstar() {
  Paint dye = VerticalGradient({"#ffe45c", "#ff7a2e"});
  // The member call binds tighter than +, so Faded(0.8) dims just the strand lines and leaves the
  // mane solid. To fade a whole sum, put it in parentheses first, as the guitar does for At.
  Drawing mane = OutlinedShape(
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
  // Drawn around 0,0 with points reaching 19 to either side, so one outline can be scaled and
  // placed for both lenses.
  const char* star = "M0 -19L5.5 -7L19 -6L9 3L12.5 16L0 9L-12.5 16L-9 3L-19 -6L-5.5 -7Z";
  // The arm and bridge come first so the stars cover their ends. The lenses sit at x -4 and 46,
  // which centres the face on x 21 rather than 0; other face pieces below keep to that centre. The
  // right star is scaled 1.36 across but 1.46 down, so it looks narrower, as on a head turned
  // slightly aside.
  Drawing shades =
      Line("M-40 -136L-8 -126M14 -126L26 -126", ink, 6) +
      (OutlinedShape(star, "#ff4da6", 5.4) + Line("M-7 -3L1 -11M-6 4L6 -8", "#ffd0ea", 3.4)).At(-4, -124, 0, 1.5) +
      (OutlinedShape(star, "#ff4da6", 5.4) + Line("M-7 -3L1 -11M-6 4L6 -8", "#ffd0ea", 3.4))
          .At(46, -124, 0, 1.36, 1.46);
  // Two mirrored panels in different purples. Their inner edges run from x 6 at the top to x 16 at
  // the bottom on each side, which leaves the skin showing between them.
  Drawing vest = OutlinedShape("M-34 -82C-50 -60 -58 -44 -62 -28C-44 -18 -28 -18 -16 -22L-6 -78Z", "#3a2170", 4.8) +
                 OutlinedShape("M34 -82C50 -60 58 -44 62 -28C44 -18 28 -18 16 -22L6 -78Z", "#4b2b8e", 4.8) +
                 Line("M-50 -36L-40 -30L-46 -26M50 -36L40 -30", "#ffd23f", 3);
  // Fill for the guitar's body, unrelated to the .body field set in the return below.
  Paint body = BoxLinear(0, 0, 1, 1, {{0, "#ff6b8b"}, {0.5, "#f0284f"}, {1, "#9c0f46"}});
  // Laid out level around its own origin, then tilted and placed as one piece by the final At. The
  // neck is a 15 wide ink line under a 7.4 wide coloured one, leaving 3.8 of ink on either side.
  // It starts at x 20, and the body, whose edge is at x 26 there, is painted later and hides that
  // end. The strings come last so they cross the pickups.
  Drawing guitar =
      (Line("M20 0L96 0", ink, 15) + Line("M20 0L94 0", "#f3c98a", 7.4) +
       OutlinedShape("M90 -9L116 -15L120 10L92 9Z", "#3a2170", 4.4) +
       DrawForEach([&](double x, double y) { return Circle(x, y, 2.6, "#ffe9a8"); },
                   {{99, -8}, {109, -10}, {100, 5}, {111, 5}}) +
       OutlinedShape("M-44 0C-56 -26 -30 -36 -14 -24C-2 -16 8 -40 34 -34C24 -22 26 -12 26 0C26 12 24 24 36 36C10 "
                     "40 -2 18 -14 25C-30 36 -56 26 -44 0Z",
                     body, 5) +
       Line("M-40 -8C-40 -20 -28 -24 -18 -18", "#ffc0cc", 4.6) + Rect(-6, -9, 7, 18, 2, "#fff", ink, 2.6) +
       Rect(8, -9, 7, 18, 2, "#fff", ink, 2.6) + Rect(-30, -8, 8, 16, 2, "#ffd23f", ink, 2.8) +
       Line("M-26 -3L92 -3M-26 3L92 3", "#fff", 1.2).Faded(0.8))
          .At(14, -38, -24);
  // Designated initialisers must follow the order in which Fighter declares its fields, and any
  // field left out keeps its default. Eyes are None because the opaque shades cover them.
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

static Fighter Ninja() {
  // The same colour is written again as .skin in the return. Change both together, or the eye slot
  // in the hood will no longer match the rest of the octopus.
  Tone skin = "#7487ff";
  // Fills the octopus's own head outline, so the hood follows any change to that shape, then
  // paints a skin-coloured slot back on top for the eyes. The slot's gradient starts slightly
  // shaded at y -146 and reaches plain skin at y -100, like a shadow cast by the cloth above.
  auto hood = [&] {
    Paint n = VerticalGradient({"#4a4f9e", "#23234f"});
    return Path(BodyOf(Build::Octopus).head, n) +
           Line("M-40 -84C-70 -90 -90 -112 -90 -142C-88 -176 -50 -200 -8 -200", "#7f86e0", 5).Faded(0.55) +
           OutlinedShape(
               "M-44 -134C-20 -150 52 -150 77 -138C80 -126 78 -114 72 -104C44 -98 -12 -98 -38 -106C-46 -114 -48 -124 "
               "-44 -134Z",
               Linear(0, -146, 0, -100, {{0, Mix(skin, Shade(skin, 0.36), 0.3)}, {1, skin}}), 4.6);
  };
  // The loose tails are painted before the strip, so their inner ends at x -96 disappear under it.
  // The metal plate goes on last, turned by 4 to follow the slope of the strip.
  Drawing band =
      OutlinedShape(
          "M-96 -168C-116 -178 -134 -176 -150 -188C-148 -172 -138 -160 -120 -156C-130 -150 -142 -150 -152 -142C-138 "
          "-134 -114 -138 -96 -154Z",
          Scarlet(), 4.6) +
      OutlinedShape("M-97 -162C-60 -178 30 -184 72 -166C76 -160 78 -154 79 -148C30 -164 -50 -160 -99 -146Z", Scarlet(),
                    4.6) +
      (OutlinedShape("M-17 -9L17 -9L17 9L-17 9Z", Steel(), 4) + Circle(0, 0, 4, "none", ink, 3)).At(24, -167, 4);
  // The crossing straps come before the red sash, which has to lie over their lower ends.
  Drawing suit =
      OutlinedShape("M-36 -80C-50 -60 -56 -44 -60 -30C-36 -16 36 -16 60 -30C56 -44 50 -60 36 -80Z", "#2e2f66", 4.8) +
      Line("M-26 -78L20 -30M26 -78L-10 -40", "#5a5fb8", 5) + Line("M-56 -42C-30 -31 30 -31 56 -42", "#e8324a", 8);
  // Built upright from y 40 to y -116 and tilted as a whole by At. The gold guard spans y -84 to
  // -75 and so covers the top of the long lower part, which ends at y -78.
  Drawing sword = (Line("M0 40L0 -78", ink, 15) + Line("M0 40L0 -70", "#3c3f8a", 7.6) +
                   Rect(-13, -84, 26, 9, 3, Gold(), ink, 4) + Line("M0 -88L0 -116", ink, 13) +
                   Line("M0 -88L0 -116", "#e8324a", 6) + Line("M-3 -94L3 -98M-3 -103L3 -107", "#fff", 2.4))
                      .At(-50, -120, -40);
  // Has no At: the grip runs through 0,0, so whatever holds the prop supplies its position. The
  // ring is two unfilled circles, 7 wide ink under 3 wide colour, which leaves 2 of ink on both
  // edges.
  Drawing kunai = Circle(0, 16, 6, "none", ink, 7) + Circle(0, 16, 6, "none", "#c9d9ea", 3) +
                  Line("M0 8L0 -10", ink, 10) + Line("M0 8L0 -10", "#e8324a", 5) +
                  OutlinedShape("M0 -58L12 -22L0 -10L-12 -22Z", Steel(), 4.6) + Line("M0 -54L0 -14", "#7f93b8", 2.6);
  // The hood goes in as hair and the band as hat, which keeps them separate layers. Mouth is None
  // since the hood covers the head below the eye slot.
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

static Fighter Clown() {
  Paint dye = BoxRadial(0.4, 0.35, 0.7, {{0, "#ffb14a"}, {1, "#f0452e"}});
  // Gives both clumps of hair the same fill and outline width, so only the path differs.
  auto curl = [&](const char* path) { return OutlinedShape(path, dye, 5); };
  Drawing curls = curl(
                      "M-84 -116C-102 -108 -120 -120 -118 -136C-134 -144 -134 -166 -118 -170C-116 -188 -94 -196 -82 "
                      "-184C-68 -192 -54 -180 -58 -166C-50 -150 -60 -130 -74 -130C-74 -124 -78 -118 -84 -116Z") +
                  Line("M-108 -160a10 10 0 0 1 12 -12M-104 -136a9 9 0 0 1 8 -9", "#ffe0a0", 4).Faded(0.8) +
                  curl(
                      "M72 -122C60 -126 56 -142 64 -150C56 -162 62 -180 76 -178C84 -190 102 -186 106 -172C120 -168 122 "
                      "-148 110 -142C112 -126 96 -114 84 -122C80 -118 76 -118 72 -122Z") +
                  Line("M80 -162a9 9 0 0 1 9 -9M92 -140a8 8 0 0 1 8 -7", "#ffe0a0", 4).Faded(0.8);
  // Also carries the two short pink marks above the eyes at x -2 and 42, so replacing this drawing
  // removes them along with the nose.
  Drawing nose =
      Circle(22, -103, 10.5, BoxRadial(0.35, 0.3, 0.8, {{0, "#ff9a8a"}, {0.5, "#f0284f"}, {1, "#a3123f"}}), ink, 4.2) +
      Circle(18.6, -107, 3, "#fff") + Line("M-2 -150L-2 -158M42 -149L42 -157", "#ff4da6", 5);
  // Each row is one pleat: x, y and colour. Centres are 16 to 18 apart while a pleat is 22 wide at
  // the top, so neighbours overlap and leave no gaps. The y values sink from -72 at the sides to
  // -61 in the middle to follow the neckline.
  Drawing ruff = DrawForEach(
      [](double x, double y, Tone c) {
        // For the row -42, -72 the path reads M -53 -78 C -58 -60 -26 -60 -31 -78, a pouch hanging
        // from its top edge. There is no Z, so under SVG rules the fill closes itself but a stroke
        // leaves the top edge open.
        return OutlinedShape(SvgText("M", x - 11, y - 6, "C", x - 16, y + 12, x + 16, y + 12, x + 11, y - 6), c, 4);
      },
      {{-42, -72, "#ffd23f"},
       {-26, -65, "#fff"},
       {-9, -61, "#ffd23f"},
       {9, -61, "#fff"},
       {26, -65, "#ffd23f"},
       {42, -72, "#fff"}});
  // The yellow half is a Path without an outline, laid over the full blue suit. Its lower corner
  // stops at x 64 where the suit's is at 66, so the ink border stays visible. The seam line
  // repeats the yellow's left edge exactly; edit the two curves together.
  Drawing suit =
      OutlinedShape("M-36 -78C-52 -58 -62 -40 -66 -22C-36 -8 36 -8 66 -22C62 -40 52 -58 36 -78Z", "#3f6bff", 4.8) +
      Path("M2 -74C4 -50 4 -32 2 -14C36 -10 50 -14 64 -22C60 -40 52 -56 38 -74Z", "#ffd23f") +
      Line("M2 -74C4 -50 4 -32 2 -14", ink, 3) + Circle(2, -42, 6.5, "#f0284f", ink, 3.2) +
      Circle(2, -25, 6.5, "#f0284f", ink, 3.2);
  // The base sits near y 0 before At, so the tilt of -14 pivots there and the cone stays seated on
  // the head while its tip leans.
  Drawing cone = (OutlinedShape("M-15 2L-4 -46C-2 -51 5 -51 6 -46L17 2C8 8 -6 8 -15 2Z",
                                VerticalGradient({"#ff7ac0", "#d92a86"}), 4.8) +
                  Line("M-10 -16L12 -22M-7 -30L9 -34", "#fff", 4.6) + Circle(1, -52, 8, "#ffd23f", ink, 4))
                     .At(-14, -198, -14);
  Paint rubber = BoxRadial(0.35, 0.3, 0.8, {{0, "#d8ffb0"}, {0.45, "#53d04a"}, {1, "#0f8a53"}});
  // The string starts near the origin, where the prop is held, and ends at y -52. The small knot
  // is painted after it and the balloon, hiding where they meet.
  Drawing balloon = Line("M0 4C6 -16 -6 -30 0 -52", ink, 4) +
                    OutlinedShape("M0 -52C-28 -60 -32 -104 0 -106C32 -104 28 -60 0 -52Z", rubber, 5) +
                    OutlinedShape("M-6 -47L0 -55L6 -47Z", "#1c9b52", 3.4) +
                    Line("M-15 -86C-14 -94 -8 -98 -3 -99", "#fff", 5);
  // No .size is given, so the default proportions apply.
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

static Fighter Biker() {
  Paint shell = VerticalGradient({"#ff6a4a", "#b3173c"});
  // Each spike row names the lower right corner of a spike, and the rest of the path is relative.
  // For -30, -213 the tip lands at -37, -237, which is 24 higher. The rim line and goggles follow
  // so that they lie over the shell and the yellow crest.
  Drawing helmet =
      OutlinedShape("M-97 -152C-96 -196 -52 -219 -8 -217C38 -215 72 -190 76 -154C34 -172 -50 -172 -97 -152Z", shell,
                    5) +
      Line("M-80 -172C-70 -194 -46 -206 -24 -208", "#ffc0a0", 6.4).Faded(0.85) +
      Path(
          "M-4 -214C-14 -200 -6 -194 -14 -184C-4 -182 -2 -176 -2 -168L20 -168C24 -178 14 -184 20 -192C28 -190 30 -200 "
          "24 -212Z",
          "#ffd23f") +
      DrawForEach(
          [&](double x, double y) { return OutlinedShape(SvgText("M", x, y, "l-9 -2 2 -22 10 20Z"), Steel(), 3.6); },
          {{-58, -204}, {-30, -213}, {44, -205}}) +
      OutlinedLine("M-96 -154C-50 -174 34 -174 77 -156", "#4a3350", 8) + Circle(-6, -172, 16, Brass(), ink, 4.6) +
      Circle(-6, -172, 9.5, "#7fe9ff", ink, 3) + Circle(32, -170, 15, Brass(), ink, 4.6) +
      Circle(32, -170, 9, "#7fe9ff", ink, 3) + Line("M-10 -176L-6 -178M28 -174L32 -176", "#fff", 3.4);
  Paint fur = VerticalGradient({"#ffb054", "#c9541f"});
  // The last path is an open mouth centred near x 22, which is why the return sets Mouth::None.
  // The two red bands sit at the tops of the beard's two points, at about x -4.5 and 40.5.
  Drawing beard =
      OutlinedShape(
          "M-36 -112C-20 -120 4 -116 21 -106C40 -116 60 -120 74 -110C86 -84 68 -58 52 -50C54 -34 48 -22 40 -14C34 -22 "
          "26 -32 24 -42C18 -42 14 -42 10 -44C8 -32 0 -22 -8 -16C-14 -24 -16 -36 -12 -50C-34 -60 -46 -88 -36 -112Z",
          fur, 4.8) +
      Line("M-18 -88C-14 -76 -8 -68 0 -62M58 -90C56 -78 50 -68 42 -62M20 -74L20 -54", "#8a3214", 3.6).Faded(0.7) +
      Rect(-13, -47, 17, 8, 3, "#e8324a", ink, 3.4) + Rect(32, -46, 17, 8, 3, "#e8324a", ink, 3.4) +
      Path("M8 -90Q21 -80 36 -91Q34 -76 21 -76Q10 -76 8 -90Z", "#7c1440", ink, 4);
  Drawing vest =
      OutlinedShape("M-36 -82C-54 -60 -62 -40 -66 -24C-40 -10 40 -10 66 -24C62 -40 54 -60 36 -82Z", "#392a58", 4.8);
  // Draws the right-hand side of the handlebar. Scaling x by s mirrors positions as well as
  // shapes, so with s = -1 the rear mirror at x 108 lands at -108. The streamers start at x 132,
  // the end of the grip, and are painted first so the grip covers their roots.
  auto grip = [&](double s) {
    return (OutlinedLine("M94 -84L102 -122", "#8fa0c4", 4, 6) + Ellipse(108, -130, 20, 13, Steel(), ink, 4.6) +
            Ellipse(108, -130, 13, 7.4, "#7fe9ff") + Line("M100 -131L106 -134", "#fff", 3) +
            OutlinedLine("M0 -26C46 -20 64 -44 78 -82L112 -84", "#c9d9ea", 8, 8) +
            Line("M22 -28C44 -32 58 -50 68 -74", "#fff", 2.6) +
            DrawForEach(
                [&](const char* q, Tone c) { return Line(q, ink, 7) + Line(q, c, 3.6); },
                {{"M132 -82L144 -66", "#ff4d86"}, {"M133 -84L149 -76", "#ffd23f"}, {"M133 -86L149 -88", "#7fe9ff"}}) +
            OutlinedLine("M106 -84L132 -84", "#5a3f78", 10, 8))
        .Scaled(s, 1);
  };
  // Both sides start at 0, -26, and the lamp of radius 26 centred there hides the join. Keep it
  // after the two grips. At then shifts everything, putting the lamp at 6, -22.
  Drawing bars = (grip(-1) + grip(1) + Circle(0, -26, 26, Steel(), ink, 5) +
                  Circle(0, -26, 18, BallGradient({"#ffffff", "#fff6a8", "#ffb91f"}), ink, 3.4) +
                  Line("M-9 -32C-7 -37 -3 -39 1 -39", "#fff", 4))
                     .At(6, 4);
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

static Fighter Hippie() {
  Paint locks = VerticalGradient({"#ffd27a", "#d9812e"});
  // The side locks begin at about y -150, just below the ends of the flower crown, which is
  // returned separately as the hat.
  Drawing hair =
      OutlinedShape(
          "M-100 -150C-124 -120 -110 -84 -126 -44C-112 -34 -98 -46 -92 -36C-78 -40 -74 -60 -70 -80C-88 -96 -98 -120 "
          "-100 -150Z",
          locks, 4.8) +
      OutlinedShape("M78 -148C98 -120 88 -84 102 -48C90 -38 78 -48 70 -40C60 -48 58 -66 56 -80C70 -96 78 -120 78 -148Z",
                    locks, 4.8) +
      Line("M-104 -112C-102 -90 -108 -70 -110 -54M84 -108C84 -88 88 -72 90 -58", "#a8561a", 3.4).Faded(0.6);
  // Takes scale before rotation, while At takes rotation before scale. The white flower passes
  // 1.06, 12 and ends up as At(-56, -184, 12, 1.06).
  auto flower = [&](double x, double y, Tone c, double s, double r) {
    return (Petals(6, 12.5, 10.5, c, 4) + Circle(0, 0, 9, Gold(), ink, 3.6) + Circle(-2.6, -3, 2.4, "#fff"))
        .At(x, y, r, s);
  };
  // The vine is one curve stroked twice, ink then green, so both copies of the path must stay
  // identical. The largest flower is added last and sits in front at the middle.
  Drawing crown = Line("M-98 -156C-60 -186 44 -186 78 -154", ink, 14) +
                  Line("M-98 -156C-60 -186 44 -186 78 -154", "#3f9a3c", 7) + flower(-92, -160, "#ff9fd0", 0.86, 0) +
                  flower(76, -158, "#8fd8ff", 0.84, 10) + flower(-56, -184, "#ffffff", 1.06, 12) +
                  flower(46, -184, "#ffb45c", 1.02, 20) + flower(-6, -194, "#ff6f9f", 1.28, 0);
  Drawing shades = OutlinedLine("M14 -126L26 -126", "#ffc93c", 3.4, 6) +
                   DrawForEach(
                       [&](double x, double r, Tone c) {
                         // The gold ring is 2.4 inside the lens edge. With r 21 it covers radii
                         // 17.1 to 20.1, painting over the inner part of the ink and leaving a
                         // dark rim from 20.1 to 23.5.
                         return Circle(x, -124, r, c, ink, 5) + Circle(x, -124, r - 2.4, "none", "#ffc93c", 3) +
                                Line(SvgText("M", x - 10, -122, "l8 -8"), "#fff", 4).Faded(0.9);
                       },
                       {{-4, 21, "#ff8ac0"}, {46, 19.5, "#ffb45c"}});
  // A full shirt with two fringed panels on top. The panels' inner edges stay apart, so the
  // rainbow gradient shows down the middle.
  Drawing vest =
      OutlinedShape("M-36 -82C-54 -60 -62 -42 -66 -24C-40 -10 40 -10 66 -24C62 -42 54 -60 36 -82Z",
                    VerticalGradient({"#ff9fd0", "#ffe07a", "#5fe0d0"}), 4.8) +
      OutlinedShape("M-36 -82C-54 -60 -64 -40 -70 -18L-60 -24L-54 -14L-46 -22L-38 -12L-30 -20L-14 -78Z", "#a8663a",
                    4.4) +
      OutlinedShape("M36 -82C54 -60 64 -40 70 -18L60 -24L54 -14L46 -22L38 -12L30 -20L18 -78Z", "#a8663a", 4.4);
  // Built level with the neck pointing to negative x. Turned comes before At so that the lute
  // tilts about its own origin, close to the centre of its round body at 4, 0, and is moved
  // afterwards. The body is painted over the neck's root, and the strings over everything else.
  Drawing lute = (Line("M0 0L-124 0", ink, 19) + Line("M0 0L-122 0", "#8a4a2a", 11) +
                  OutlinedShape("M-116 -11L-150 -17L-154 13L-118 11Z", "#5e2c1c", 4.6) +
                  DrawForEach([&](double x, double y) { return Circle(x, y, 4.4, "#fffaf0", ink, 3); },
                              {{-128, -20}, {-143, -22}, {-130, 18}, {-145, 19}}) +
                  Circle(4, 0, 43, BallGradient({"#ffe6a8", "#f5a94a", "#a84e1c"}), ink, 5) +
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

static Fighter Nerd() {
  // Note the argument order: y comes before x. The origin is the middle of the book's bottom edge
  // and the cover rises from it, so y is the height of whatever the book rests on.
  auto book = [&](double y, double x, double w, double h, Tone c, double r) {
    // The page block starts 12 inside the right edge and is 13 wide, so it pokes out by 1. For h
    // 21 it is 12.2 tall, leaving 4.4 of cover above and below.
    return (Rect(-w / 2, -h, w, h, 4, c, ink, 4.8) + Rect(w / 2 - 12, -h + 4.4, 13, h - 8.8, 1, "#fff6e0", ink, 3) +
            Line(SvgText("M", -w / 2 + 13, -h + 3, "l0 ", h - 6), Light(c, 0.5), 4.4) +
            Line(SvgText("M", -w / 2 + 24, -h + 6, "L", w / 2 - 20, -h + 6), "#fff", 3).Faded(0.5))
        .At(x, y, r);
  };
  // Stacked from the bottom up: the first book rests at 2 and is 21 tall, so its top is -19, the y
  // of the second. That one is 18 tall and reaches -37; the third rests at -36 and reaches -56,
  // with the apple at -54. Changing a height means moving everything above it.
  Drawing books =
      (book(2, 0, 116, 21, "#e8435f", 0) + book(-19, 8, 100, 18, "#ffb91f", 2) + book(-36, -5, 108, 20, "#2fb36a", -3) +
       (OutlinedShape("M0 -24C-10 -34 -26 -26 -24 -10C-22 6 -8 6 0 2C8 6 22 6 24 -10C26 -26 10 -34 0 -24Z", Scarlet(),
                      4.8) +
        OutlinedLine("M0 -24L4 -38", "#7a4a22", 3, 5) +
        OutlinedShape("M4 -32C12 -44 24 -40 26 -36C20 -28 10 -28 4 -32Z", "#6cc24a", 3.4) +
        Line("M-15 -12C-15 -18 -12 -21 -9 -22", "#ffc8c0", 4.6))
           .At(4, -54, 6, 0.8))
          .At(-12, -188, -4);
  // The glass is a separate circle faded to 0.22 so the wide eyes show through, unlike the solid
  // lenses of the other shades. The rim is 11.5 of ink under 5.4 of colour.
  auto lens = [&](double x, double r) {
    return Circle(x, -124, r, "#dff6ff").Faded(0.22) + Circle(x, -124, r, "none", ink, 11.5) +
           Circle(x, -124, r, "none", "#e8543a", 5.4) +
           Line(SvgText("M", x - r + 7, -124 + 3, "l10 -12"), "#fff", 4.4).Faded(0.95);
  };
  // The arm ends at x -30, inside the left rim's ink band from -38.75 to -27.25, so the lens
  // painted after it hides the end. The first white block covers the place where the two rims
  // meet. The second, split at x 21.5, its exact middle, stands in for a mouth.
  Drawing specs = OutlinedLine("M-30 -130L-94 -140", "#e8543a", 5, 6) + lens(-5, 28) + lens(47, 25) +
                  Rect(15, -131, 15, 13, 2, "#fff", ink, 3.4) + Rect(13, -92, 17, 10, 1, "#fff", ink, 3.6) +
                  Line("M21.5 -92L21.5 -82", ink, 2.6);
  // Each row holds just the x of a diamond's left corner; a diamond is 18 wide, so -52 and -32
  // leave a gap of 2. The middle is skipped because the shirt triangle and bow tie go there.
  Drawing vest =
      OutlinedShape("M-36 -82C-54 -60 -62 -42 -66 -24C-40 -10 40 -10 66 -24C62 -42 54 -60 36 -82Z",
                    VerticalGradient({"#ffd84d", "#e8922a"}), 4.8) +
      DrawForEach([&](double x) { return Path(SvgText("M", x, -36, "l9 -9 9 9 -9 9Z"), "#e8543a").Faded(0.9); },
                  {{-52}, {-32}, {16}, {36}}) +
      OutlinedShape("M-20 -80L2 -46L24 -80Z", "#fff", 4) +
      OutlinedShape("M2 -66L-15 -76L-15 -56ZM2 -66L19 -76L19 -56Z", "#2f6bea", 4) +
      Circle(2, -66, 4.4, "#9fc4ff", ink, 2.8);
  // The wood and the dark tip are painted over the full yellow shape. The wood is 1 narrower on
  // each side, so the ink outline still shows.
  Drawing pencil = OutlinedShape("M-9 30L-9 -56L0 -80L9 -56L9 30Z", "#ffcb1f", 4.8) +
                   Path("M-8 -56L0 -78L8 -56Z", "#ffe9c8") + Path("M-3.4 -68L0 -78L3.4 -68Z", ink) +
                   Line("M-3 -50L-3 20", "#fff0a0", 3) + Rect(-9, 22, 18, 9, 0, Steel(), ink, 3.6) +
                   Rect(-9, 30, 18, 13, 4, "#ff8fb0", ink, 4);
  // The arms use named shared poses instead of coordinates, so a change to those constants also
  // moves this fighter.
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

static Fighter Wrestler() {
  // Fills the head outline as the ninja's hood does, then adds cream patches where the eyes and
  // mouth belong, since both stay enabled in the return. The gold crest has no outline of its own:
  // an open line inks its lower edge and leaves the top free.
  auto mask = [&] {
    Paint k = VerticalGradient({"#ff5f5c", "#a80f3c"});
    return Path(BodyOf(Build::Octopus).head, k) +
           Line("M-88 -140C-86 -170 -54 -196 -14 -199", "#ffb0a0", 6).Faded(0.8) +
           Path("M-14 -206C-22 -186 -10 -168 20 -150C42 -166 50 -184 36 -204Z", gold) +
           Line("M-14 -205C-22 -186 -10 -168 20 -150C42 -166 50 -184 36 -203", ink, 3.4) +
           DrawForEach([&](const char* d) { return OutlinedShape(d, "#fff6e0", 4.6); },
                       {{"M-34 -132C-28 -154 12 -152 19 -134C18 -108 -2 -98 -16 -102C-30 -106 -38 -120 -34 -132Z"},
                        {"M23 -134C28 -152 60 -152 66 -132C68 -118 58 -102 46 -100C32 -98 22 -112 23 -134Z"}}) +
           OutlinedShape("M-2 -96C8 -104 34 -104 44 -96C50 -84 40 -77 21 -77C4 -77 -8 -84 -2 -96Z", "#fff6e0", 4.4);
  };
  // With sx -1 the horn is mirrored about its own origin before it is moved, so x is the real
  // position and is not flipped. The tip at 26, -70 lands at -100, -248 for the left horn and 82,
  // -252 for the right.
  auto horn = [&](double sx, double x, double y) {
    return (OutlinedShape("M-14 12C-16 -10 16 -26 26 -70C50 -42 48 0 18 18Z",
                          VerticalGradient({"#ffffff", "#ffe0a0", "#c9863a"}), 5) +
            Line("M-6 -2C4 2 14 8 20 14M8 -16C18 -12 26 -6 30 0", "#a8662a", 3.6).Faded(0.7) +
            Line("M28 -52C30 -38 28 -28 24 -20", "#fff", 4.4))
        .At(x, y, 0, sx, 1);
  };
  Drawing horns = horn(-1, -74, -178) + horn(1, 56, -182);
  // The buckle is centred on x 2 and the studs at -50 and 54 are 52 away on either side. Move all
  // three together.
  Drawing belt =
      OutlinedShape("M-36 -78C-48 -62 -56 -46 -60 -34C-36 -20 36 -20 60 -34C56 -46 48 -62 36 -78Z",
                    VerticalGradient({"#5f9bff", "#2f55d0"}), 4.8) +
      Line("M-30 -70C-20 -58 -6 -58 2 -66C10 -58 24 -58 32 -70", "#1d3aa8", 4.4).Faded(0.8) +
      OutlinedShape("M-64 -44C-34 -32 34 -32 64 -44L68 -18C36 -6 -36 -6 -68 -18Z", "#3a2350", 4.8) +
      (OutlinedShape("M-34 -14C-22 -24 22 -24 34 -14C42 0 34 18 22 20C8 26 -8 26 -22 20C-34 18 -42 0 -34 -14Z", Gold(),
                     5) +
       Path("M0 -15l4.6 10 11 1 -8 7.4 2.4 11 -10 -5.6 -10 5.6 2.4 -11 -8 -7.4 11 -1Z", "#fffbe0", ink, 3))
          .At(2, -26) +
      DrawForEach([&](double x, double y) { return Circle(x, y, 5.4, Gold(), ink, 3); }, {{-50, -24}, {54, -24}});
  // The only fighter here without .sleeve, so the arms keep the default.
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

// Every call builds all the drawings again and returns a new vector. The builders are static, so a
// new fighter is reachable only once it is added to this list, whose order is the order callers
// receive.
std::vector<Fighter> OctopusesAtPlay() { return {Rockstar(), Ninja(), Clown(), Biker(), Hippie(), Nerd(), Wrestler()}; }
