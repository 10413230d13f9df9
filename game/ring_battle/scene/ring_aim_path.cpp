#include "game/ring_battle/scene/ring_aim_path.h"

#include "game/battle_model/controls/current_match.h"
#include "game/ring_battle/scene/instance_animator.h"

using namespace Model;

void RingAimPath::OnFrame() {
  const int lane = LaneToShow();
  auto player = PlayerModel();
  const bool home = lane > 0 && InstanceAnimator::Match().ReturnsToShooter(player->ID, player->LoadedBubble, lane);
  if (std::exchange(shown, {lane, home}) != std::pair{lane, home}) Show(lane, home);
}

int RingAimPath::LaneToShow() const {
  auto player = PlayerModel();
  if (!InstanceAnimator::areBallsInstantiated() || !player || player->model.gamePhase != GamePhase::Gameplay) return 0;
  const RingSide& side = InstanceAnimator::Match().Side(player->ID);
  return side.control == SideControl::Person && side.queue.loaded != BubbleTypes::Stunner ? std::max(side.aim, 0) : 0;
}

void RingAimPath::Show(int lane, bool returnsToShooter) {
  dots->node->SetActive(lane > 0);
  for (auto& arrow : arrows) arrow->node->SetActive(returnsToShooter);
  if (lane <= 0) return;
  const int x = IsRightSide ? 1 : -1, ring = EndOfLane(lane).ring;
  auto at = [&](float length) { return PlaceOnPath(lane, x, length / SHOT_SPEED); };

  static constexpr float STEP = 0.25f;
  dots->points.clear();
  const float end = PathLengthTo(returnsToShooter ? PathMark::OwnBurst : PathMark::Burst, ring) - 1;
  for (float length = PathLengthTo(PathMark::Entry, ring); length < end; length += STEP)
    dots->points.push_back(at(length).at);
  if (!returnsToShooter) return;

  const float places[] = {PathLengthTo(PathMark::Crossing, ring) + 0.2f,
                          PathLengthToAngle(RING_SHAPES[size_t(ring)].first, ring, true) - 1.5f};
  for (size_t i = 0; i < arrows.size(); i++) {
    const ShotPlace place = at(places[i % std::size(places)]);
    arrows[i]->node->SetWorldPosition(place.at);
    arrows[i]->node->angle = place.heading;
  }
}

SCENE_NAMES(RingAimPath, dots, arrows)
