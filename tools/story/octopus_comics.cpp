// The comic pages for octopuses. The Ninja's headband is hidden in every panel without him.
#include "tools/story/comics.h"
#include "tools/story/props.h"

using enum CharacterNameID;

// Start of the adventure
static void OctopusesRoad(Panel& p) {
  TheyMeet(p);
  p.Peek(TAKO_NINJA, 292, 252, 0.36, 36);
}
static void TheyWantAll(Panel& p) {
  p.At(MarketPlace(), {640, 420, 0.54}).Who(IKA_PRINCESS, 150, 240, 0.94, {.eyes = Eye::Fierce, .mouth = Mouth::Shout});
  p.Who(IKA_SALESMAN, 430, 238, -0.9, {.eyes = Eye::Happy, .mouth = Mouth::Grin}).Put(548, 232, Coral("#4fd0e0"), 0.7);
  p.Peek(TAKO_NINJA, 546, 172, -0.38, 44);
}
static void ThatEndsToday(Panel& p) {
  p.At(Parliament(), {640, 420, 0.54}).Who(TAKO_GODFATHER, 154, 238, 0.86, {.eyes = Eye::Cool});
  p.Who(TAKO_NINJA, 430, 238, -0.9, {.eyes = Eye::Fierce});
}
static void TakeThem(Panel& p) {
  p.At(CityGates(), {640, 450, 0.56}).Who(TAKO_HERO, 168, 242, 0.98, {.eyes = Eye::Happy, .mouth = Mouth::Laugh});
  p.Who(TAKO_CLOWN, 442, 238, -0.86, {.state = "WIN"}).Peek(TAKO_NINJA, 308, 252, 0.36, 36);
}

// After stage 4: the soap
static void NoHurry(Panel& p) {
  p.At(Tavern(), {640, 400, 0.52}).Who(TAKO_HIPPIE, 92, 228, 0.8).Who(TAKO_CHEF, 262, 236, 0.74, {.state = "WIN"});
  p.Who(IKA_WAITRESS, 424, 230, -0.8, {.state = "POST_RECEIVE_DAMAGE"}).Peek(TAKO_NINJA, 530, 158, -0.44, 50);
  p.Put(532, 232, Keg());
}
static void SinceTuesday(Panel& p) {
  p.At(Tavern(), {330, 430, 0.95}).Peek(TAKO_NINJA, 98, 168, 0.6, 70).Put(98, 242, Crate(false), 1.1);
  p.Who(TAKO_CHEF, 300, 284, -1, {.eyes = Eye::Cool}).Say(344, 12, 226, 86, {380, 128});
}
static void TenFeet(Panel& p) {
  p.At(CityGates(), {640, 470, 0.62}).Peek(TAKO_NINJA, 526, 134, -0.4, 44);
  p.Put(506, 182, Coral("#8f7bff"), 0.6).Put(544, 184, Coral("#4fd0e0"), 0.62);
  Counted(p, 10, 200, 556, 0.94);
  p.Who(TAKO_NERD, 88, 246, 0.82,
        {.state = "DRAW_LEAD", .moves = {{Part::Body, {10, 4}}}, .armFront = {-58, -4}, .effects = false});
  p.Say(196, 16, 250, 86, {170, 116});
}
static void HeLivesAboveOctopuses(Panel& p) {
  p.At(Stairs({.scientist = true}), {640, 262, 0.56});
  FoamOnStairs(p);
  p.Who(TAKO_COP, 76, 234, 0.56, {.moves = {{Part::Head, {-8}}}});
  p.Who(TAKO_HERO, 190, 238, 0.58, {.eyes = Eye::Angry, .mouth = Mouth::Teeth, .moves = {{Part::Head, {-10}}}});
  p.Who(TAKO_CLOWN, 440, 234, -0.56, {.state = "DRAW_LEAD", .moves = {{Part::Head, {-8}}}, .effects = false});
  p.Peek(TAKO_NINJA, 540, 160, -0.42, 46).Put(546, 222, Coral("#4fd0e0"), 0.84);
}

// After stage 8: the golden ring
static void OctopusesRing(Panel& p) {
  Prize(p, TAKO_WRESTLER, IKA_BOXER, false);
  p.Peek(TAKO_NINJA, 556, 186, -0.42, 34);
}
static void RingsDontWalk(Panel& p) {
  PrizeGone(p, 10);
  p.Peek(TAKO_NINJA, 170, 206, 0.44, 50).Put(170, 222, StandOf(false));
  p.Who(TAKO_GODFATHER, 396, 240, -0.84, {.eyes = Eye::Cool}).Say(26, 14, 230, 86, {318, 112});
}
static void UntilNoon(Panel& p) {
  p.At(Suburbia(), {640, 420, 0.56}).Dusk(night, 0.3).Who(TAKO_HIPPIE, 96, 266, 0.9, {.mouth = Mouth::Shout});
  p.Who(TAKO_CHEF, 420, 268, -0.84, {.eyes = Eye::Angry}).Peek(TAKO_NINJA, 540, 280, -0.5, 56);
  p.Say(180, 12, 220, 86, {166, 150});
}

// After stage 11: the plan
static void PleaseLookAway(Panel& p) {
  p.At(SecretBase(), {640, 380, 0.55}).Put(380, 112, Plan(), 0.74, 4);
  p.Who(TAKO_NINJA, 128, 262, 0.96, {.armFront = {-104, -10}}).Say(196, 190, 272, 82, {190, 160});
}
static void NotEvenSalted(Panel& p) {
  ReadingThePlan(p);
  p.Who(TAKO_CHEF, 466, 330, -0.9, {.eyes = Eye::Wide}).Say(286, 10, 284, 76, {410, 150});
}
static void PackedLunch(Panel& p) {
  StepsToRestOn(p);
  p.Who(TAKO_HIPPIE, 300, 226, 0.66).Who(TAKO_CHEF, 520, 214, 0.62, {.eyes = Eye::Happy});
  p.Who(TAKO_CLOWN, 690, 228, -0.6, {.state = "WIN", .effects = false}).Who(TAKO_GODFATHER, 900, 240, -0.64);
  p.Who(TAKO_NINJA, 1090, 236, -0.56);
}

// End of the adventure
static void RepeatedAndLost(Panel& p) {
  p.At(Palace(), {640, 430, 0.56}).Who(TAKO_HERO, 100, 228, 0.84, {.eyes = Eye::Happy, .mouth = Mouth::Grin});
  p.Put(290, 48, Soot(), 0.9)
      .Who(IKA_SCIENTIST, 292, 230, 0.9, {.state = "LOSE"})
      .Who(TAKO_CLOWN, 456, 228, -0.78, {.state = "WIN"});
  p.Peek(TAKO_NINJA, 546, 176, -0.4, 44).Put(546, 226, Coral("#4fd0e0"), 0.7);
}
static void ForTheKing(Panel& p) {
  p.At(Palace(), {640, 500, 0.8}).Put(292, 176, GoldenRing(38)).Put(292, 262, Crate(true), 0.86);
  p.Who(TAKO_KING, 470, 258, -0.86, {.eyes = Eye::Worry, .mouth = Mouth::Wavy, .moves = {{Part::Head, {5}}}});
  p.Peek(TAKO_NINJA, 206, 280, 0.5, 66);
  p.Who(IKA_SCIENTIST, 92, 264, 0.98,
        {.state = "DRAW_LEAD", .mouth = Mouth::Shout, .armFront = {-92, -16}, .effects = false});
  p.Say(150, 10, 290, 86, {134, 128});
}
static void NobodyBlewSlowly(Panel& p) {
  p.At(Suburbia(), {640, 420, 0.6}).Who(TAKO_HIPPIE, 84, 240, 0.8, {.mouth = Mouth::O}).Put(232, 132, GoldenRing(44));
  p.Put(300, 112, BubbleBack(66) + BubbleFront(66));
  p.Who(IKA_SCIENTIST, 426, 240, -0.8, {.state = "DEFENCE_CHARGE", .effects = false})
      .Peek(TAKO_NINJA, 196, 280, 0.44, 22);
  p.Put(130, 138, Breath(54));
}
static void AllAfternoon(Panel& p) {
  p.At(MarketPlace(), {780, 300, 0.5}).Put(404, 108, BubbleBack(92));
  p.Who(TAKO_KING, 402, 180, 0.6, {.eyes = Eye::Happy, .mouth = Mouth::Laugh, .floats = true})
      .Put(404, 108, BubbleFront(92));
  const Acting wave{.state = "WIN", .effects = false};
  p.Who(TAKO_CHEF, 78, 318, 0.72, wave).Who(TAKO_HERO, 206, 318, 0.7, wave).Who(IKA_SCIENTIST, 552, 318, -0.74, wave);
  p.Who(TAKO_CLOWN, 640, 318, -0.66, wave).Peek(TAKO_NINJA, 350, 300, -0.46, 28);
}

std::vector<ComicPanel> OctopusComics() {
  return {{"Tako_Start_1", OctopusesRoad},
          {"Tako_Start_2", TheyWantAll},
          {"Tako_Start_3", ThatEndsToday},
          {"Tako_Start_4", TakeThem},
          {"Tako_P1_1", NoHurry},
          {"Tako_P1_2", SinceTuesday},
          {"Tako_P1_3", TenFeet},
          {"Tako_P1_4", HeLivesAboveOctopuses},
          {"Tako_P2_1", OctopusesRing},
          {"Tako_P2_2", RingsDontWalk},
          {"Tako_P2_3", Bang},
          {"Tako_P2_4", UntilNoon},
          {"Tako_PB_1", PleaseLookAway},
          {"Tako_PB_2", NotEvenSalted},
          {"Tako_PB_3", PackedLunch, 1216},
          {"Tako_End_1", RepeatedAndLost},
          {"Tako_End_2", ForTheKing},
          {"Tako_End_3", NobodyBlewSlowly, 520},
          {"Tako_End_4", AllAfternoon, 680, 320}};
}
