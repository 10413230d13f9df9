// The opponent of the long lesson: aims and shoots whenever the player does, and throws away what fits nowhere.
#include "game/tutorial/demo_manager.h"
#include "game/tutorial/interactive_tutorial_manager.h"

using namespace Model;

int InteractiveTutorialManager::LaneThatPops(BubbleTypes kind, const RingSide& rings, int wished) {
  for (int lane : {wished, 1, 2, 3, 4, 5, 6}) {
    const BubbleTypes first = rings.FirstOf(lane);
    if (first != BubbleTypes::NA && (first == kind || kind == BubbleTypes::Rainbow)) return lane;
  }
  return 0;
}

void InteractiveTutorialManager::PlayAlong() {
  const int aim = PlayerRings().aim;
  if (aim >= 0) match->MoveAimLine(Player::Two, LaneThatPops(CPURings().queue.loaded, PlayerRings(), aim));
  else match->StopAiming(Player::Two);
  if (trigger_CPUShoot && !DemoManager::Instance()->Trigger_Stunned_Start) ShootAlong();  // until it has hit
}

void InteractiveTutorialManager::ShootAlong() {
  if (CPURings().CanShoot())
    RingBattle::Shoot(Player::Two,
                      LaneThatPops(CPURings().queue.loaded, PlayerRings(), std::max(PlayerRings().ballEntry, 0)));
}

// A step that names the bubbles deals them again, so that nobody gets stuck. Otherwise each fighter has its luck.
void InteractiveTutorialManager::SwapBubble(Player who) {
  const LessonStep& step = *DemoManager::Instance()->Step();
  const bool player = who == Player::One;
  if ((player ? step.queue : step.theirQueue).size() == 2) return DealBubbles(step);
  auto& side = player ? *Player_Left : *Player_Right;
  if (step.counts == LessonCount::Rainbows && side.NextRainbow())
    return TutorialDataManager::SetBall(who, BubbleTypes::Rainbow);
  const auto matches = TutorialDataManager::GetMatches(player ? CPURings() : PlayerRings());
  const BubbleTypes next = TutorialDataManager::GetRandomBall(matches[side.NextMatch() ? 0 : 1]);
  match->Ask(who, {RingIntent::Kind::Deal, int(match->Side(who).queue.next), next});
}
