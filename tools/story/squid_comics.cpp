// The comic pages for squids. The Secret Agent is hidden in every panel without him.
#include "tools/story/comics.h"
#include "tools/story/props.h"

using enum CharacterNameID;

// Start of the adventure
static void SquidsRoad(Panel& p) {
  TheyMeet(p);
  p.Peek(IKA_SECRET_AGENT, 292, 252, 0.4, 64);
}
static void TheyHaveTheBest(Panel& p) {
  p.At(Palace(), {640, 430, 0.56}).Who(TAKO_KING, 150, 238, 0.82, {.eyes = Eye::Happy, .mouth = Mouth::Laugh});
  p.Who(TAKO_CLOWN, 426, 236, -0.84, {.state = "WIN"}).Put(548, 232, Coral("#ff7a8a"), 0.7);
  p.Peek(IKA_SECRET_AGENT, 546, 168, -0.44, 64);
}
static void NeverTwice(Panel& p) {
  p.At(Stadium(), {640, 420, 0.5}, true).Dusk(night, 0.14);
  p.Who(IKA_BOXER, 150, 240, 0.96, {.state = "ATTACK"})
      .Who(IKA_PUNK, 420, 240, -0.92, {.eyes = Eye::Angry, .mouth = Mouth::Teeth});
}
static void WinThemBack(Panel& p) {
  p.At(CityGates(), {640, 450, 0.56}).Who(IKA_SALESMAN, 456, 238, -0.86, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  p.Who(IKA_PRINCESS, 170, 242, 1, {.eyes = Eye::Fierce, .mouth = Mouth::Shout, .armFront = {-128, -14, 140}});
  p.Peek(IKA_SECRET_AGENT, 308, 252, 0.4, 64);
}

// After stage 4: the soap
static void NineBows(Panel& p) {
  p.At(Tavern(), {640, 400, 0.52});
  p.Who(IKA_PRINCESS, 84, 226, 0.84, {.eyes = Eye::Happy, .mouth = Mouth::Grin, .moves = {{Part::Body, {14, 4, 4}}}});
  p.Who(IKA_BOXER, 242, 232, 0.84, {.state = "WIN"}).Who(TAKO_BIKER, 406, 230, -0.76, {.state = "POST_RECEIVE_DAMAGE"});
  p.Peek(IKA_SECRET_AGENT, 530, 156, -0.56, 86).Put(532, 232, Keg());
}
static void WhoTookTheSoap(Panel& p) {
  p.At(Tavern(), {330, 430, 0.95}).Peek(IKA_SECRET_AGENT, 98, 168, 0.74, 124).Put(98, 242, Crate(false), 1.1);
  p.Who(IKA_WAITRESS, 302, 292, -1.1, {.eyes = Eye::Worry, .mouth = Mouth::O});
  p.Put(44, 126, Circle(0, 0, 9, "none", white, 3.4)).Put(150, 104, Circle(0, 0, 6, "none", white, 3));
  p.Say(372, 22, 190, 86, {350, 142});
}
static void EightFeet(Panel& p) {
  p.At(CityGates(), {640, 470, 0.62}).Peek(IKA_SECRET_AGENT, 524, 138, -0.5, 84);
  p.Put(506, 182, Coral("#ff7a8a"), 0.6).Put(544, 184, Coral("#ffb45c"), 0.62);
  Counted(p, 8, 196, 552, 1.06);
  p.Who(IKA_COWBOY, 86, 248, 0.98,
        {.state = "DRAW_LEAD",
         .eyes = Eye::Wide,
         .moves = {{Part::Body, {12, 4}}},
         .armFront = {-58, -4},
         .effects = false});
  p.Say(196, 16, 250, 86, {160, 112});
}
static void HeLivesAboveSquids(Panel& p) {
  p.At(Stairs({.king = true}), {640, 262, 0.56});
  FoamOnStairs(p);
  p.Who(IKA_PUNK, 66, 232, 0.6, {.eyes = Eye::Fierce, .mouth = Mouth::Teeth, .moves = {{Part::Head, {-14}}}});
  p.Who(IKA_BOXER, 178, 238, 0.62,
        {.state = "ATTACK_CHARGE_LEAD", .mouth = Mouth::Teeth, .moves = {{Part::Head, {-12}}}});
  p.Who(IKA_PRINCESS, 452, 234, -0.62, {.eyes = Eye::Angry, .mouth = Mouth::Shout, .moves = {{Part::Head, {-10}}}});
  p.Peek(IKA_SECRET_AGENT, 544, 150, -0.5, 80).Put(546, 222, Coral("#8f7bff"), 0.84);
}

// After stage 8: the golden ring
static void SquidsRing(Panel& p) {
  Prize(p, IKA_BOXER, TAKO_WRESTLER, true);
  p.Peek(IKA_SECRET_AGENT, 556, 186, -0.5, 64);
}
static void NotMeThisTime(Panel& p) {
  PrizeGone(p, 8);
  p.Who(IKA_SALESMAN, 372, 236, -0.94, {.state = "DRAW", .eyes = Eye::Wide, .mouth = Mouth::Grin});
  p.Peek(IKA_SECRET_AGENT, 170, 206, 0.5, 82).Put(170, 222, StandOf(true)).Say(26, 14, 230, 86, {322, 104});
}
static void NotInvited(Panel& p) {
  p.At(Suburbia(), {640, 420, 0.56}).Dusk(night, 0.3);
  p.Who(IKA_PRINCESS, 96, 268, 1, {.eyes = Eye::Fierce, .mouth = Mouth::Shout});
  p.Who(IKA_PUNK, 420, 268, -0.9, {.eyes = Eye::Angry, .mouth = Mouth::Teeth})
      .Peek(IKA_SECRET_AGENT, 536, 280, -0.6, 84);
  p.Say(176, 12, 310, 86, {158, 140});
}

// After stage 11: the plan
static void YouNeverSawMe(Panel& p) {
  p.At(SecretBase(), {640, 380, 0.55}).Put(380, 112, Plan(), 0.74, 4);
  p.Who(IKA_SECRET_AGENT, 130, 264, 0.96, {.armFront = {-104, -10}}).Say(196, 190, 272, 82, {176, 150});
}
static void ACannonball(Panel& p) {
  ReadingThePlan(p);
  p.Who(IKA_PRINCESS, 474, 320, -0.98, {.eyes = Eye::Wide, .mouth = Mouth::Shout}).Say(286, 10, 284, 76, {436, 140});
}
static void AsFarAsTheTwelfth(Panel& p) {
  StepsToRestOn(p);
  p.Who(IKA_PRINCESS, 620, 120, -0.5, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  p.Who(IKA_BOXER, 316, 208, 0.62, {.state = "POST_ATTACK"})
      .Who(IKA_PUNK, 520, 232, 0.66, {.state = "RECEIVE_DAMAGE_LOSE"});
  p.Who(IKA_COWBOY, 742, 226, -0.66, {.state = "LOSE"})
      .Who(IKA_SALESMAN, 920, 236, -0.66, {.state = "POST_RECEIVE_DAMAGE"});
  p.Who(IKA_SECRET_AGENT, 1080, 236, -0.6);
}

// End of the adventure
static void ASecondHelping(Panel& p) {
  p.At(Palace(), {640, 430, 0.56}).Who(IKA_WAITRESS, 88, 228, 0.82, {.eyes = Eye::Happy, .mouth = Mouth::Laugh});
  p.Who(TAKO_KING, 286, 230, 0.88, {.state = "LOSE"}).Who(IKA_BOXER, 456, 228, -0.84, {.state = "WIN"});
  p.Peek(IKA_SECRET_AGENT, 546, 160, -0.5, 76).Put(548, 226, Coral("#ff7a8a"), 0.74);
}
static void AllThoseStairs(Panel& p) {
  p.At(Palace(), {640, 500, 0.8}).Put(318, 176, GoldenRing(38)).Put(318, 262, Crate(true), 0.86);
  p.Who(IKA_SCIENTIST, 480, 260, -0.86, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  p.Who(TAKO_KING, 104, 262, 0.84, {.eyes = Eye::Worry}).Peek(IKA_SECRET_AGENT, 236, 280, 0.5, 74);
  p.Say(190, 10, 310, 86, {190, 140});
}
static void NobodyHadPushed(Panel& p) {
  p.At(Stairs({}), {640, 170, 1}).Put(230, 140, BubbleBack(88));
  p.Who(TAKO_KING, 228, 206, 0.56, {.eyes = Eye::Worry, .mouth = Mouth::Frown, .floats = true})
      .Put(230, 140, BubbleFront(88));
  p.Who(IKA_SCIENTIST, 430, 240, -0.74, {.state = "DRAW"}).Peek(IKA_SECRET_AGENT, 66, 280, 0.5, 68);
}
static void OneSecond(Panel& p) {
  p.At(MarketPlace(), {780, 300, 0.5});
  constexpr double lines[][3] = {{110, 52, 190}, {40, 92, 250}, {90, 132, 210}, {160, 168, 150}};
  for (auto [x, y, length] : lines) p.Put(x, y, Line(Way("M0 0h", length), white, 7).Faded(0.8));
  p.Put(426, 108, BubbleBack(88));
  p.Who(TAKO_KING, 424, 176, 0.56,
        {.eyes = Eye::Wide,
         .mouth = Mouth::Shout,
         .moves = {{Part::Body, {-12}}, {Part::Hat, {-16, -14, -16}}},
         .floats = true});
  p.Put(426, 108, BubbleFront(88));
  p.Who(IKA_BOXER, 96, 318, 0.78, {.state = "ATTACK", .effects = false})
      .Who(IKA_PUNK, 232, 318, 0.74, {.state = "ATTACK", .effects = false});
  p.Who(IKA_SCIENTIST, 572, 318, -0.74, {.state = "WIN", .effects = false}).Peek(IKA_SECRET_AGENT, 352, 300, -0.5, 56);
}

std::vector<ComicPanel> SquidComics() {
  return {{"Ika_Start_1", SquidsRoad},
          {"Ika_Start_2", TheyHaveTheBest},
          {"Ika_Start_3", NeverTwice},
          {"Ika_Start_4", WinThemBack},
          {"Ika_P1_1", NineBows},
          {"Ika_P1_2", WhoTookTheSoap},
          {"Ika_P1_3", EightFeet},
          {"Ika_P1_4", HeLivesAboveSquids},
          {"Ika_P2_1", SquidsRing},
          {"Ika_P2_2", NotMeThisTime},
          {"Ika_P2_3", Bang},
          {"Ika_P2_4", NotInvited},
          {"Ika_PB_1", YouNeverSawMe},
          {"Ika_PB_2", ACannonball},
          {"Ika_PB_3", AsFarAsTheTwelfth, 1216},
          {"Ika_End_1", ASecondHelping},
          {"Ika_End_2", AllThoseStairs},
          {"Ika_End_3", NobodyHadPushed, 520},
          {"Ika_End_4", OneSecond, 680, 320}};
}
