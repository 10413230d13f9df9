// The opponent of the advanced lesson: aims and shoots whenever the player does, and discards bubbles that match
// nothing.
#include "game/tutorial/demo_manager.h"
#include "game/tutorial/interactive_tutorial_manager.h"

using namespace Model;

static constexpr int MIDDLE = 2;  // the upper lane to the middle ring

int InteractiveTutorialManager::OpponentLane(int lane) const {
  return TutorialDataManager::IsMatch(CPURings().queue.loaded, PlayerRings()) ? lane : 0;
}

void InteractiveTutorialManager::UpdateOpponent() {
  const int aim = PlayerRings().aim;
  if (aim >= 0) match->MoveAimLine(Player::Two, OpponentLane(aim));
  else match->StopAiming(Player::Two);
  if (trigger_CPUShoot && !DemoManager::Instance()->Trigger_Stunned_Start)
    ShootForOpponent(MIDDLE);  // until the first stun
}

void InteractiveTutorialManager::ShootForOpponent(int lane) {
  if (CPURings().CanShoot()) LineController::ShootBubble(Player::Two, OpponentLane(lane));
}

// If the step defines the bubbles, deals the same ones again, so that nobody gets stuck. Otherwise the next bubble is
// random, but the fighter's values set how often it is a rainbow or useless.
void InteractiveTutorialManager::SwapBubble(Player who) {
  const LessonStep& step = *DemoManager::Instance()->Step();
  const bool player = who == Player::One;
  if ((player ? step.queue : step.theirQueue).size() == 2) return DealBubbles(step);
  auto& side = player ? *Player_Left : *Player_Right;
  if (step.counts == LessonCount::Rainbows && side.NextRainbow())
    return TutorialDataManager::SetBall(who, BubbleTypes::Rainbow);
  const auto [present, absent] = TutorialDataManager::GetMatches(player ? CPURings() : PlayerRings());
  const BubbleTypes next = TutorialDataManager::GetRandomBall(side.NextMatch() ? present : absent);
  match->Request(who, {RingIntent::Kind::Deal, int(match->Side(who).queue.next), next});
}
