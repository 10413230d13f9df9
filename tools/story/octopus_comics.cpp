// The comic pages for octopuses. As a running joke, the Ninja peeps into almost every panel.
#include "tools/story/comics.h"
#include "tools/story/props.h"

using enum CharacterNameID;

// Start of the adventure
static void TakoStart1(Panel& p) {
  DrawMeeting(p);
  p.AddPeekingFighter(TAKO_NINJA, 292, 252, 0.36, 36);
}
static void TakoStart2(Panel& p) {
  p.SetBackground(MarketPlace(), {640, 420, 0.54})
      .AddFighter(IKA_PRINCESS, 150, 240, 0.94, {.eyes = Eye::Fierce, .mouth = Mouth::Shout});
  p.AddFighter(IKA_SALESMAN, 430, 238, -0.9, {.eyes = Eye::Happy, .mouth = Mouth::Grin})
      .Add(548, 232, Coral("#4fd0e0"), 0.7);
  p.AddPeekingFighter(TAKO_NINJA, 546, 172, -0.38, 44);
}
static void TakoStart3(Panel& p) {
  p.SetBackground(Parliament(), {640, 420, 0.54}).AddFighter(TAKO_GODFATHER, 154, 238, 0.86, {.eyes = Eye::Cool});
  p.AddFighter(TAKO_NINJA, 430, 238, -0.9, {.eyes = Eye::Fierce});
}
static void TakoStart4(Panel& p) {
  p.SetBackground(CityGates(), {640, 450, 0.56})
      .AddFighter(TAKO_HERO, 168, 242, 0.98, {.eyes = Eye::Happy, .mouth = Mouth::Laugh});
  p.AddFighter(TAKO_CLOWN, 442, 238, -0.86, {.state = "WIN"}).AddPeekingFighter(TAKO_NINJA, 308, 252, 0.36, 36);
}

// After stage 4: the soap
static void TakoP11(Panel& p) {
  p.SetBackground(Tavern(), {640, 400, 0.52})
      .AddFighter(TAKO_HIPPIE, 92, 228, 0.8)
      .AddFighter(TAKO_CHEF, 262, 236, 0.74, {.state = "WIN"});
  p.AddFighter(IKA_WAITRESS, 424, 230, -0.8, {.state = "POST_RECEIVE_DAMAGE"})
      .AddPeekingFighter(TAKO_NINJA, 530, 158, -0.44, 50);
  p.Add(532, 232, Keg());
}
static void TakoP12(Panel& p) {
  p.SetBackground(Tavern(), {330, 430, 0.95})
      .AddPeekingFighter(TAKO_NINJA, 98, 168, 0.6, 70)
      .Add(98, 242, Crate(false), 1.1);
  p.AddFighter(TAKO_CHEF, 300, 284, -1, {.eyes = Eye::Cool}).AddSpeech(344, 12, 226, 86, {380, 128});
}
static void TakoP13(Panel& p) {
  p.SetBackground(CityGates(), {640, 470, 0.62}).AddPeekingFighter(TAKO_NINJA, 526, 134, -0.4, 44);
  p.Add(506, 182, Coral("#8f7bff"), 0.6).Add(544, 184, Coral("#4fd0e0"), 0.62);
  AddNumberedFootprints(p, 10, 200, 556, 0.94);
  p.AddFighter(TAKO_NERD, 88, 246, 0.82,
               {.state = "DRAW_LEAD", .moves = {{Part::Body, {10, 4}}}, .armFront = {-58, -4}, .effects = false});
  p.AddSpeech(196, 16, 250, 86, {170, 116});
}
static void TakoP14(Panel& p) {
  p.SetBackground(Stairs({.scientist = true}), {640, 262, 0.56});
  AddFoamOnStairs(p);
  p.AddFighter(TAKO_COP, 76, 234, 0.56, {.moves = {{Part::Head, {-8}}}});
  p.AddFighter(TAKO_HERO, 190, 238, 0.58, {.eyes = Eye::Angry, .mouth = Mouth::Teeth, .moves = {{Part::Head, {-10}}}});
  p.AddFighter(TAKO_CLOWN, 440, 234, -0.56, {.state = "DRAW_LEAD", .moves = {{Part::Head, {-8}}}, .effects = false});
  p.AddPeekingFighter(TAKO_NINJA, 540, 160, -0.42, 46).Add(546, 222, Coral("#4fd0e0"), 0.84);
}

// After stage 8: the golden ring
static void TakoP21(Panel& p) {
  DrawPrize(p, TAKO_WRESTLER, IKA_BOXER, false);
  p.AddPeekingFighter(TAKO_NINJA, 556, 186, -0.42, 34);
}
static void TakoP22(Panel& p) {
  DrawMissingPrize(p, 10);
  p.AddPeekingFighter(TAKO_NINJA, 170, 206, 0.44, 50).Add(170, 222, PrizePedestal(false));
  p.AddFighter(TAKO_GODFATHER, 396, 240, -0.84, {.eyes = Eye::Cool}).AddSpeech(26, 14, 230, 86, {318, 112});
}
static void TakoP24(Panel& p) {
  p.SetBackground(Suburbia(), {640, 420, 0.56})
      .Tint(night, 0.3)
      .AddFighter(TAKO_HIPPIE, 96, 266, 0.9, {.mouth = Mouth::Shout});
  p.AddFighter(TAKO_CHEF, 420, 268, -0.84, {.eyes = Eye::Angry}).AddPeekingFighter(TAKO_NINJA, 540, 280, -0.5, 56);
  p.AddSpeech(180, 12, 220, 86, {166, 150});
}

// After stage 11: the plan
static void TakoPB1(Panel& p) {
  p.SetBackground(SecretBase(), {640, 380, 0.55}).Add(380, 112, Plan(), 0.74, 4);
  p.AddFighter(TAKO_NINJA, 128, 262, 0.96, {.armFront = {-104, -10}}).AddSpeech(196, 190, 272, 82, {190, 160});
}
static void TakoPB2(Panel& p) {
  DrawPlan(p);
  p.AddFighter(TAKO_CHEF, 466, 330, -0.9, {.eyes = Eye::Wide}).AddSpeech(286, 10, 284, 76, {410, 150});
}
static void TakoPB3(Panel& p) {
  DrawWideStairs(p);
  p.AddFighter(TAKO_HIPPIE, 300, 226, 0.66).AddFighter(TAKO_CHEF, 520, 214, 0.62, {.eyes = Eye::Happy});
  p.AddFighter(TAKO_CLOWN, 690, 228, -0.6, {.state = "WIN", .effects = false})
      .AddFighter(TAKO_GODFATHER, 900, 240, -0.64);
  p.AddFighter(TAKO_NINJA, 1090, 236, -0.56);
}

// End of the adventure
static void TakoEnd1(Panel& p) {
  p.SetBackground(Palace(), {640, 430, 0.56})
      .AddFighter(TAKO_HERO, 100, 228, 0.84, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  p.Add(290, 48, Soot(), 0.9)
      .AddFighter(IKA_SCIENTIST, 292, 230, 0.9, {.state = "LOSE"})
      .AddFighter(TAKO_CLOWN, 456, 228, -0.78, {.state = "WIN"});
  p.AddPeekingFighter(TAKO_NINJA, 546, 176, -0.4, 44).Add(546, 226, Coral("#4fd0e0"), 0.7);
}
static void TakoEnd2(Panel& p) {
  p.SetBackground(Palace(), {640, 500, 0.8}).Add(292, 176, GoldenRing(38)).Add(292, 262, Crate(true), 0.86);
  p.AddFighter(TAKO_KING, 470, 258, -0.86, {.eyes = Eye::Worry, .mouth = Mouth::Wavy, .moves = {{Part::Head, {5}}}});
  p.AddPeekingFighter(TAKO_NINJA, 206, 280, 0.5, 66);
  p.AddFighter(IKA_SCIENTIST, 92, 264, 0.98,
               {.state = "DRAW_LEAD", .mouth = Mouth::Shout, .armFront = {-92, -16}, .effects = false});
  p.AddSpeech(150, 10, 290, 86, {134, 128});
}
static void TakoEnd3(Panel& p) {
  p.SetBackground(Suburbia(), {640, 420, 0.6})
      .AddFighter(TAKO_HIPPIE, 84, 240, 0.8, {.mouth = Mouth::O})
      .Add(232, 132, GoldenRing(44));
  p.Add(300, 112, BubbleBack(66) + BubbleFront(66));
  p.AddFighter(IKA_SCIENTIST, 426, 240, -0.8, {.state = "DEFENCE_CHARGE", .effects = false})
      .AddPeekingFighter(TAKO_NINJA, 196, 280, 0.44, 22);
  p.Add(130, 138, Breath(54));
}
static void TakoEnd4(Panel& p) {
  p.SetBackground(MarketPlace(), {780, 300, 0.5}).Add(404, 108, BubbleBack(92));
  p.AddFighter(TAKO_KING, 402, 180, 0.6, {.eyes = Eye::Happy, .mouth = Mouth::Laugh, .floats = true})
      .Add(404, 108, BubbleFront(92));
  const PanelPose wave{.state = "WIN", .effects = false};
  p.AddFighter(TAKO_CHEF, 78, 318, 0.72, wave)
      .AddFighter(TAKO_HERO, 206, 318, 0.7, wave)
      .AddFighter(IKA_SCIENTIST, 552, 318, -0.74, wave);
  p.AddFighter(TAKO_CLOWN, 640, 318, -0.66, wave).AddPeekingFighter(TAKO_NINJA, 350, 300, -0.46, 28);
}

std::vector<ComicPanel> OctopusComics() {
  return {{"Tako_Start_1", TakoStart1},
          {"Tako_Start_2", TakoStart2},
          {"Tako_Start_3", TakoStart3},
          {"Tako_Start_4", TakoStart4},
          {"Tako_P1_1", TakoP11},
          {"Tako_P1_2", TakoP12},
          {"Tako_P1_3", TakoP13},
          {"Tako_P1_4", TakoP14},
          {"Tako_P2_1", TakoP21},
          {"Tako_P2_2", TakoP22},
          {"Tako_P2_3", DrawExplosion},
          {"Tako_P2_4", TakoP24},
          {"Tako_PB_1", TakoPB1},
          {"Tako_PB_2", TakoPB2},
          {"Tako_PB_3", TakoPB3, 1216},
          {"Tako_End_1", TakoEnd1},
          {"Tako_End_2", TakoEnd2},
          {"Tako_End_3", TakoEnd3, 520},
          {"Tako_End_4", TakoEnd4, 680, 320}};
}
