// Stages 5 to 8: suburbia, the university, broadway, the stadium.
#include "tools/pictures/stage.h"

// Suburbia: a quiet street in the evening, with a large jellyfish over the roofs.
Stage Suburbia() {
  Stage s(5);
  s.AddWater({"#6248b4", "#a062b4", "#dc7ea2", "#8a5cb0", "#3c3a90"}, {.rays = 0, .bright = 0});
  s += Rect(Stage::left, Stage::top, Stage::width, Stage::height, 0,
            Radial(640, 190, 330, {{0, "#ffd6dc", 0.5}, {0.4, "#ffc0d0", 0.22}, {1, "#ffc0d8", 0}}));
  for (int x : {588, 614, 640, 666, 692})
    s += Line(SvgText("M", x, "210c-16 40 18 70 -2 110s10 60 -4 90"), "#ffe6ee", 6).Faded(0.38);
  s += Path(
           "M556 214C552 140 596 104 640 104C684 104 728 140 724 214C708 230 700 208 682 218C668 230 654 208 640 218"
           "C626 230 612 208 598 218C580 208 572 230 556 214Z",
           "#f3c0d8")
           .Faded(0.66);
  for (auto [x, y] : {std::pair{616, 160}, {664, 160}, {640, 186}})
    s += Circle(x, y, 13, "none", "#c878b0", 5).Faded(0.6);
  s.AddHills(470, 16, GradientBetween("#b878bc", "#6a55a8", 440), 3);
  Paint far = GradientBetween("#a86cb8", "#6650a6", 380, 560);
  s += s.Repeat({84, 42}, [&](double x, bool squid, int) {
    return Soft(squid ? "M-30 540v-66l30 -32l30 32v66Z" : "M-30 540c-20 -90 80 -90 60 0Z", far).At(x, 0);
  });
  Paint wall = GradientBetween("#84509e", "#4a3c90", 400, 620),
        pointed = GradientBetween("#e87a8a", "#9a4a92", 380, 470),
        round = GradientBetween("#6a8ae0", "#4a4aa4", 380, 470);
  s += s.Repeat({210, 105, 96}, [&](double x, bool squid, int i) {
    Drawing house = Rect(26, 388, 17, 50, 3, wall) +
                    Each(3, [](int q) { return Circle(36 + q * 5, 374 - q * 20, 7 + q * 3, "#ffe6f0").Faded(0.2); });
    if (squid) house += Soft("M-68 640L-68 478L68 478L68 640Z", wall) + Soft("M-86 482L0 392L86 482Z", pointed);
    else
      house += Soft("M-54 640C-92 560 -84 470 0 466C84 470 92 560 54 640Z", wall) +
               Soft("M-80 488C-60 400 60 400 80 488Z", round);
    return (house + Window(-36, 550, 26, 36) + Window(36, 550, 26, 36, "#ffd98a", i % 2 ? 0.55 : 0.8) +
            Rect(-14, 556, 28, 70, 14, "#3a2f80"))
        .At(x, 0);
  });
  s += s.Repeat({24, 0}, [](double x, bool, int) {
    return Path(SvgText("M", x - 8, "660v-64l8 -10l8 10v64Z"), "#ffd9e6").Faded(0.42);
  });
  s += Line(SvgText("M", Stage::left, 612, "H", Stage::right), "#ffd9e6", 6).Faded(0.42);
  s += s.Repeat({420, 0}, [](double x, bool, int) {
    return Line(SvgText("M", x, 640, "V470"), "#3c2f80", 8) + Lamp(x, 460, 92, "#ffe0a0").Faded(0.6) +
           Circle(x, 460, 15, "#ffe9b8").Faded(0.9);
  });
  s.AddAirBubbles(12, "#ffe6f0");
  s.AddCrowd("#ff9aa8", "#8fa8f8", "#4a3a92");
  return s;
}

// The university on a clear morning.
Stage University() {
  Stage s(6);
  s.AddWater({"#bcf0c8", "#6ccebc", "#3a9fb0", "#2f74a2", "#2e4a8c"}, {.tone = "#fffff0"});
  Paint stone = GradientBetween("#5fb4b8", "#33709e", 200, 620), deep = GradientBetween("#3f92a4", "#2c5c92", 260, 620),
        pale = GradientBetween("#8accc0", "#4f98ae", 180, 620);
  constexpr const char* lit = "#f2ffc8";
  s += s.Repeat({240, 120, 240}, [&](double x, bool, int) {  // lecture halls
    return (Soft("M-108 660L-108 420L0 372L108 420L108 660Z", deep) + Each(5,
                                                                           [](int i) {
                                                                             double at = EvenPosition(i, 5, -98, 98);
                                                                             return Window(at, 500, 20, 44, lit, 0.5) +
                                                                                    Window(at, 580, 20, 44, lit, 0.4);
                                                                           }))
        .At(x, 0);
  });
  s += s.Repeat({420, 210, 200}, [&](double x, bool squid, int) {
    return (Rect(-26, 270, 52, 380, 4, stone) +
            Soft(squid ? "M-38 276L0 190L38 276Z" : "M-36 276C-40 196 40 196 36 276Z", pale) +
            Window(0, 350, 22, 48, lit, 0.6))
        .At(x, 0);
  });
  s += Rect(598, 150, 84, 260, 4, stone) + Soft("M584 156L640 62L696 156Z", pale) +
       Circle(640, 210, 33, "#cfeedd").Faded(0.75) + Circle(640, 210, 33, "none", "#2f7a98", 5) +
       Line("M640 210L640 188M640 210L654 218", "#2a5c8c", 5) + Window(640, 306, 26, 50, lit, 0.6);
  s += Soft("M478 404L640 330L802 404Z", pale) + Rect(486, 406, 308, 22, 3, stone) + Rect(498, 428, 284, 220, 0, deep);
  s += Path(
           "M640 398C626 386 610 386 600 390L600 370C614 366 630 368 640 378C650 368 666 366 680 370L680 390C670 386 "
           "654 386 640 398Z",
           "#2f7a98")
           .Faded(0.75);
  for (int i = 0; i < 6; i++) {
    double x = EvenPosition(i, 6, 494, 786);
    s += Rect(x - 15, 428, 30, 176, 4, pale) + Line(SvgText("M", x - 5, "436V596"), white, 4).Faded(0.3);
  }
  for (int i = 0; i < 5; i++)
    s += Rect(470 - i * 18, 598 + i * 12, 340 + i * 36, 14, 3, Mix("#8fd0c4", "#3a7aa0", i * 0.25));
  s.AddAirBubbles();
  s.AddCrowd("#ffc08a", "#7fd8e8", "#2a5a90", GraduateHat);
  return s;
}

// Broadway: theatres at night.
Stage Broadway() {
  Stage s(7);
  s.AddWater({"#23185c", "#4a2488", "#96348e", "#5a2a88", "#241a5e"}, {.rays = 0, .bright = 0});
  Paint spot = Linear(0, 620, 0, Stage::top, {{0, "#ffe6ff", 0.34}, {1, "#ffe6ff", 0}});
  for (auto [x, lean] : {std::pair{220, -260}, {420, 200}, {640, -120}, {860, -200}, {1060, 260}, {640, 130}})
    s += Path(SvgText("M", x - 14, 620, "H", x + 14, "L", x + lean + 90, Stage::top, "H", x + lean - 90, "Z"), spot);
  Paint block = GradientBetween("#4f2a86", "#2f2270", 160, 620), lit = GradientBetween("#6a3496", "#3a2678", 160, 620);
  s += s.Repeat({105, 52.5, 190}, [&](double x, bool, int i) {
    constexpr int tops[] = {230, 300, 190, 340, 260};
    int top = tops[i % 5];
    return Rect(x - 50, top, 100, 660 - top, 6, i % 2 ? lit : block) + Each(21, [&](int q) {
             return Rect(x - 34 + q % 3 * 25, top + 26 + q / 3 * 34, 14, 18, 3,
                         (q * 7 + i * 3) % 5 < 2 ? "#ffc8a0" : "#7a4aa8")
                 .Faded(0.42);
           });
  });
  auto bulbs = [](const std::string& path, Tone tone, double gap = 15) {
    return Line(path, tone, 6).Faded(0.8).Dashed(0.1, gap);
  };
  s += s.Repeat({336, 0, 200}, [&](double x, bool squid, int i) {  // vertical signs
    constexpr const char* tones[] = {"#3fb6d8", "#f0578a", "#f2a03c", "#8a6af0"};
    Drawing sign = Rect(-30, 250, 60, 230, 12, "#2a1c66") + Rect(-30, 250, 60, 230, 12, tones[i % 4]).Faded(0.42) +
                   bulbs("M-22 262v206M22 262v206", "#fff0c0");
    for (int y : {294, 364, 434})
      sign += squid ? Path(Star(0, y, 15, 5, 0.46), "#fff6d8").Faded(0.75)
                    : Circle(0, y, 9, "none", "#fff6d8", 5).Faded(0.75);
    return sign.At(x, 0);
  });
  s += Soft("M486 660L486 330C486 210 560 160 640 150C720 160 794 210 794 330L794 660Z",
            GradientBetween("#7a3a9e", "#3a267c", 150, 620)) +
       Path("M516 660L516 344C516 246 570 196 640 190C710 196 764 246 764 344L764 660Z", "#2a1a62").Faded(0.7) +
       bulbs("M500 600L500 334C500 226 566 174 640 168C714 174 780 226 780 334L780 600", "#ffe6a0", 19) +
       Path(Star(640, 250, 44, 5, 0.46), "#ffd27a").Faded(0.6) +
       Path(Star(640, 250, 27, 5, 0.46), "#fff3c8").Faded(0.8);
  s += Lamp(640, 430, 120, "#ffb0e0").Faded(0.4) + Statue(true, 0.62, "#8a48a8", "#5a2a8c").At(640, 522);
  Drawing curtain = Path("M4 330C30 430 80 480 112 520L122 520L122 330Z", "#d9406a").Faded(0.6) +
                    Line("M40 330C60 400 90 450 118 480", "#8a2060", 5).Faded(0.5);
  s += curtain.At(640, 0) + curtain.At(640, 0, 0, -1, 1);
  s += Soft("M462 520L818 520L838 574L442 574Z", GradientBetween("#f0a0b8", "#a84a98", 520, 580)) +
       bulbs("M466 530L814 530M450 566L830 566", "#fff6d0", 17);
  for (int x : {520, 560, 600, 680, 720, 760}) s += ClanMark(x < 640, x, 548, 9, "#fff6e0").Faded(0.75);
  s += Path(Star(640, 547, 12, 5, 0.46), "#fff6e0").Faded(0.9);
  s.AddAirBubbles(10, "#ffd9f0");
  s.AddCrowd("#ff7aa0", "#8a7af8", "#32226e", TopHat);
  return s;
}

// The stadium, full of spectators.
Stage Stadium() {
  Stage s(8);
  s.AddWater({"#7ee8de", "#36b4d2", "#2a82c8", "#3060b4", "#2e3c90"});
  constexpr double wide = Stage::width / 2;
  // The tiers are higher in the middle. At the edges, where the picture repeats, their heights match.
  auto height = [](double x, double y, double dip) {
    return y - dip * std::cos(2 * M_PI * (x - 640) / Stage::width + M_PI);
  };
  auto tier = [&](double y, double dip, double from = -wide - 20, double to = wide + 20) {
    Points line;
    for (int i = 0; i <= 24; i++)
      line.push_back(
          {float(640 + from + (to - from) * i / 24), float(height(640 + from + (to - from) * i / 24, y, -dip))});
    return Curve(line);
  };
  s += Path(tier(330, 35) + SvgText("V680H", Stage::left - 20, "Z"), GradientBetween("#3f9cd4", "#2f4ea4", 240, 640));
  for (int i = 0; i < 6; i++) {  // a row of heads on each tier
    double y = 352 + i * 44, dip = 35 - i * 3.5;
    s += Line(tier(y + 14, dip), "#2a4f9e", 22).Faded(0.34);
    constexpr std::pair<const char*, bool> heads[] = {
        {"#ff9a86", true}, {"#ffd9a0", true}, {"#8fe0ff", false}, {"#b8c8ff", false}};
    for (int k = 0; k < 4; k++) {
      auto [tone, left] = heads[k];
      double gap = 46 + i * 3;
      s += Line(left ? tier(y, dip, -wide, -20) : tier(y, dip, 20, wide), tone, 13 + i * 1.4)
               .Faded(0.36)
               .Dashed(0.1, gap, i * 11 + k % 2 * gap / 2);
    }
  }
  s += Line(tier(322, 35), "#bff4f4", 9).Faded(0.5);
  s += s.Repeat({105, 52.5, 150}, [&](double x, bool squid, int) {
    return Flag(squid, x, height(x, 322, -35), 64, squid ? "#f58a86" : "#7fc8ff", 0.8);
  });
  s += s.Repeat({840, 390, 200}, [](double x, bool, int) {  // floodlights
    Drawing mast = Line("M-10 420L-4 150M10 420L4 150", "#2a4f9e", 6) + Lamp(0, 126, 150, "#f4ffff").Faded(0.6) +
                   Rect(-58, 92, 116, 62, 8, "#2c5aa8");
    for (int a : {-40, -13, 13, 40})
      for (int y : {109, 137}) mast += Circle(a, y, 10, "#fffde0").Faded(0.9);
    return mast.At(x, 0);
  });
  s += Line("M580 250L560 400M700 250L720 400", "#2a4f9e", 9) + Rect(500, 118, 280, 156, 16, "#24408e") +
       Rect(512, 130, 256, 132, 9, GradientBetween("#3a66b8", "#26458f", 130, 262)) +
       ClanMark(true, 566, 196, 25, "#ff9a86").Faded(0.85) + ClanMark(false, 714, 196, 28, "#8fe0ff").Faded(0.85) +
       Line("M626 182l28 28M654 182l-28 28", "#fff3c8", 8).Faded(0.8) +
       Line("M512 112L768 112", "#fff6d0", 6).Faded(0.8).Dashed(0.1, 16);
  s.AddAirBubbles();
  s.AddCrowd("#ff9a86", "#7fd4ff", "#2c4a9a", Pennant);
  return s;
}
