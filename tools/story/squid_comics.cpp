// The comic pages for squids. As a running joke, the Secret Agent peeps into almost every panel.
#include "tools/story/comics.h"
#include "tools/story/props.h"

using enum CharacterNameID;

// Start of the adventure
static void IkaStart1(Panel& p) {
  DrawMeeting(p);
  p.AddPeekingFighter(IKA_SECRET_AGENT, 292, 252, 0.4, 64);
}
static void IkaStart2(Panel& p) {
  p.SetBackground(Palace(), {640, 430, 0.56})
      .AddFighter(TAKO_KING, 150, 238, 0.82, {.eyes = Eye::Happy, .mouth = Mouth::Laugh});
  p.AddFighter(TAKO_CLOWN, 426, 236, -0.84, {.state = "WIN"}).Add(548, 232, Coral("#ff7a8a"), 0.7);
  p.AddPeekingFighter(IKA_SECRET_AGENT, 546, 168, -0.44, 64);
}
static void IkaStart3(Panel& p) {
  p.SetBackground(Stadium(), {640, 420, 0.5}, true).Tint(night, 0.14);
  p.AddFighter(IKA_BOXER, 150, 240, 0.96, {.state = "ATTACK"})
      .AddFighter(IKA_PUNK, 420, 240, -0.92, {.eyes = Eye::Angry, .mouth = Mouth::Teeth});
}
static void IkaStart4(Panel& p) {
  p.SetBackground(CityGates(), {640, 450, 0.56})
      .AddFighter(IKA_SALESMAN, 456, 238, -0.86, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  p.AddFighter(IKA_PRINCESS, 170, 242, 1, {.eyes = Eye::Fierce, .mouth = Mouth::Shout, .armFront = {-128, -14, 140}});
  p.AddPeekingFighter(IKA_SECRET_AGENT, 308, 252, 0.4, 64);
}

// After stage 4: the soap
static void IkaP11(Panel& p) {
  p.SetBackground(Tavern(), {640, 400, 0.52});
  p.AddFighter(IKA_PRINCESS, 84, 226, 0.84,
               {.eyes = Eye::Happy, .mouth = Mouth::Grin, .moves = {{Part::Body, {14, 4, 4}}}});
  p.AddFighter(IKA_BOXER, 242, 232, 0.84, {.state = "WIN"})
      .AddFighter(TAKO_BIKER, 406, 230, -0.76, {.state = "POST_RECEIVE_DAMAGE"});
  p.AddPeekingFighter(IKA_SECRET_AGENT, 530, 156, -0.56, 86).Add(532, 232, Keg());
}
static void IkaP12(Panel& p) {
  p.SetBackground(Tavern(), {330, 430, 0.95})
      .AddPeekingFighter(IKA_SECRET_AGENT, 98, 168, 0.74, 124)
      .Add(98, 242, Crate(false), 1.1);
  p.AddFighter(IKA_WAITRESS, 302, 292, -1.1, {.eyes = Eye::Worry, .mouth = Mouth::O});
  p.Add(44, 126, Circle(0, 0, 9, "none", white, 3.4)).Add(150, 104, Circle(0, 0, 6, "none", white, 3));
  p.AddSpeech(372, 22, 190, 86, {350, 142});
}
static void IkaP13(Panel& p) {
  p.SetBackground(CityGates(), {640, 470, 0.62}).AddPeekingFighter(IKA_SECRET_AGENT, 524, 138, -0.5, 84);
  p.Add(506, 182, Coral("#ff7a8a"), 0.6).Add(544, 184, Coral("#ffb45c"), 0.62);
  AddNumberedFootprints(p, 8, 196, 552, 1.06);
  p.AddFighter(IKA_COWBOY, 86, 248, 0.98,
               {.state = "DRAW_LEAD",
                .eyes = Eye::Wide,
                .moves = {{Part::Body, {12, 4}}},
                .armFront = {-58, -4},
                .effects = false});
  p.AddSpeech(196, 16, 250, 86, {160, 112});
}
static void IkaP14(Panel& p) {
  p.SetBackground(Stairs({.king = true}), {640, 262, 0.56});
  AddFoamOnStairs(p);
  p.AddFighter(IKA_PUNK, 66, 232, 0.6, {.eyes = Eye::Fierce, .mouth = Mouth::Teeth, .moves = {{Part::Head, {-14}}}});
  p.AddFighter(IKA_BOXER, 178, 238, 0.62,
               {.state = "ATTACK_CHARGE_LEAD", .mouth = Mouth::Teeth, .moves = {{Part::Head, {-12}}}});
  p.AddFighter(IKA_PRINCESS, 452, 234, -0.62,
               {.eyes = Eye::Angry, .mouth = Mouth::Shout, .moves = {{Part::Head, {-10}}}});
  p.AddPeekingFighter(IKA_SECRET_AGENT, 544, 150, -0.5, 80).Add(546, 222, Coral("#8f7bff"), 0.84);
}

// After stage 8: the golden ring
static void IkaP21(Panel& p) {
  DrawPrize(p, IKA_BOXER, TAKO_WRESTLER, true);
  p.AddPeekingFighter(IKA_SECRET_AGENT, 556, 186, -0.5, 64);
}
static void IkaP22(Panel& p) {
  DrawMissingPrize(p, 8);
  p.AddFighter(IKA_SALESMAN, 372, 236, -0.94, {.state = "DRAW", .eyes = Eye::Wide, .mouth = Mouth::Grin});
  p.AddPeekingFighter(IKA_SECRET_AGENT, 170, 206, 0.5, 82)
      .Add(170, 222, PrizePedestal(true))
      .AddSpeech(26, 14, 230, 86, {322, 104});
}
static void IkaP24(Panel& p) {
  p.SetBackground(Suburbia(), {640, 420, 0.56}).Tint(night, 0.3);
  p.AddFighter(IKA_PRINCESS, 96, 268, 1, {.eyes = Eye::Fierce, .mouth = Mouth::Shout});
  p.AddFighter(IKA_PUNK, 420, 268, -0.9, {.eyes = Eye::Angry, .mouth = Mouth::Teeth})
      .AddPeekingFighter(IKA_SECRET_AGENT, 536, 280, -0.6, 84);
  p.AddSpeech(176, 12, 310, 86, {158, 140});
}

// After stage 11: the plan
static void IkaPB1(Panel& p) {
  p.SetBackground(SecretBase(), {640, 380, 0.55}).Add(380, 112, Plan(), 0.74, 4);
  p.AddFighter(IKA_SECRET_AGENT, 130, 264, 0.96, {.armFront = {-104, -10}}).AddSpeech(196, 190, 272, 82, {176, 150});
}
static void IkaPB2(Panel& p) {
  DrawPlan(p);
  p.AddFighter(IKA_PRINCESS, 474, 320, -0.98, {.eyes = Eye::Wide, .mouth = Mouth::Shout})
      .AddSpeech(286, 10, 284, 76, {436, 140});
}
static void IkaPB3(Panel& p) {
  DrawWideStairs(p);
  p.AddFighter(IKA_PRINCESS, 620, 120, -0.5, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  p.AddFighter(IKA_BOXER, 316, 208, 0.62, {.state = "POST_ATTACK"})
      .AddFighter(IKA_PUNK, 520, 232, 0.66, {.state = "RECEIVE_DAMAGE_LOSE"});
  p.AddFighter(IKA_COWBOY, 742, 226, -0.66, {.state = "LOSE"})
      .AddFighter(IKA_SALESMAN, 920, 236, -0.66, {.state = "POST_RECEIVE_DAMAGE"});
  p.AddFighter(IKA_SECRET_AGENT, 1080, 236, -0.6);
}

// End of the adventure
static void IkaEnd1(Panel& p) {
  p.SetBackground(Palace(), {640, 430, 0.56})
      .AddFighter(IKA_WAITRESS, 88, 228, 0.82, {.eyes = Eye::Happy, .mouth = Mouth::Laugh});
  p.AddFighter(TAKO_KING, 286, 230, 0.88, {.state = "LOSE"}).AddFighter(IKA_BOXER, 456, 228, -0.84, {.state = "WIN"});
  p.AddPeekingFighter(IKA_SECRET_AGENT, 546, 160, -0.5, 76).Add(548, 226, Coral("#ff7a8a"), 0.74);
}
static void IkaEnd2(Panel& p) {
  p.SetBackground(Palace(), {640, 500, 0.8}).Add(318, 176, GoldenRing(38)).Add(318, 262, Crate(true), 0.86);
  p.AddFighter(IKA_SCIENTIST, 480, 260, -0.86, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  p.AddFighter(TAKO_KING, 104, 262, 0.84, {.eyes = Eye::Worry}).AddPeekingFighter(IKA_SECRET_AGENT, 236, 280, 0.5, 74);
  p.AddSpeech(190, 10, 310, 86, {190, 140});
}
static void IkaEnd3(Panel& p) {
  p.SetBackground(Stairs({}), {640, 170, 1}).Add(230, 140, BubbleBack(88));
  p.AddFighter(TAKO_KING, 228, 206, 0.56, {.eyes = Eye::Worry, .mouth = Mouth::Frown, .floats = true})
      .Add(230, 140, BubbleFront(88));
  p.AddFighter(IKA_SCIENTIST, 430, 240, -0.74, {.state = "DRAW"}).AddPeekingFighter(IKA_SECRET_AGENT, 66, 280, 0.5, 68);
}
static void IkaEnd4(Panel& p) {
  p.SetBackground(MarketPlace(), {780, 300, 0.5});
  constexpr double lines[][3] = {{110, 52, 190}, {40, 92, 250}, {90, 132, 210}, {160, 168, 150}};
  for (auto [x, y, length] : lines) p.Add(x, y, Line(SvgText("M0 0h", length), white, 7).Faded(0.8));
  p.Add(426, 108, BubbleBack(88));
  p.AddFighter(TAKO_KING, 424, 176, 0.56,
               {.eyes = Eye::Wide,
                .mouth = Mouth::Shout,
                .moves = {{Part::Body, {-12}}, {Part::Hat, {-16, -14, -16}}},
                .floats = true});
  p.Add(426, 108, BubbleFront(88));
  p.AddFighter(IKA_BOXER, 96, 318, 0.78, {.state = "ATTACK", .effects = false})
      .AddFighter(IKA_PUNK, 232, 318, 0.74, {.state = "ATTACK", .effects = false});
  p.AddFighter(IKA_SCIENTIST, 572, 318, -0.74, {.state = "WIN", .effects = false})
      .AddPeekingFighter(IKA_SECRET_AGENT, 352, 300, -0.5, 56);
}

std::vector<ComicPanel> SquidComics() {
  return {{"Ika_Start_1", IkaStart1},
          {"Ika_Start_2", IkaStart2},
          {"Ika_Start_3", IkaStart3},
          {"Ika_Start_4", IkaStart4},
          {"Ika_P1_1", IkaP11},
          {"Ika_P1_2", IkaP12},
          {"Ika_P1_3", IkaP13},
          {"Ika_P1_4", IkaP14},
          {"Ika_P2_1", IkaP21},
          {"Ika_P2_2", IkaP22},
          {"Ika_P2_3", DrawExplosion},
          {"Ika_P2_4", IkaP24},
          {"Ika_PB_1", IkaPB1},
          {"Ika_PB_2", IkaPB2},
          {"Ika_PB_3", IkaPB3, 1216},
          {"Ika_End_1", IkaEnd1},
          {"Ika_End_2", IkaEnd2},
          {"Ika_End_3", IkaEnd3, 520},
          {"Ika_End_4", IkaEnd4, 680, 320}};
}
