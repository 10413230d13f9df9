#include "game/battle_model/hud/star_spin.h"

#include "engine/core/clock.h"
#include "engine/core/random.h"
#include "engine/motion/moves.h"
#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/controls/current_match.h"
#include "game/battle_model/model/model_player.h"

constexpr float tilt = 6, rocking = 0.6f;  // degrees, seconds

void StarSpinAnim::OnEnable() {
  Clear();
  node->angle = -tilt;
  animList.push_back(Turn(node, tilt, rocking).Loops(Forever, Loop::BackAndForth));
}

void StarSpinAnim::OnDisable() { Clear(); }

void StarSpinAnim::Clear() {
  for (Tween& tween : animList) tween.Kill();
  for (auto& star : starList)
    if (star) Destroy(star.Get());
  animList.clear(), starList.clear();
}

void StarSpinAnim::OnFrame() {
  if ((cd -= now.delta) > 0) return;
  cd = Random(0.4f, 0.7f) * spinDuration;
  Spawn();
}

void StarSpinAnim::Spawn() {
  std::erase_if(starList, [](auto& star) { return !star; });
  std::erase_if(animList, [](auto& tween) { return !tween.Playing(); });
  Node* star = starTemplate->node->Copy(starTemplate->node->Parent());
  auto sprite = star->Get<Sprite>();
  star->SetActive(true);
  sprite->color.a = 0;
  Sequence flight(star);
  flight.Append(Along(star, path, 1.5f * spinDuration).Ease(Ease::InOutSine));
  flight.Join(Fade(sprite, 1, 0.25f * spinDuration));
  flight.Insert(1.2f * spinDuration, Fade(sprite, 0, 0.25f * spinDuration));
  flight.Done(star, [star] { Destroy(star); });
  starList.push_back(star);
  animList.push_back(flight);
}

void StarSpinController::OnFrame() {
  auto player = BattleSide::Player(!isLeft);
  if (!player) return;
  const bool bothKnockedOut = CurrentMatch()->GameResult() == Model::GameResult::DoubleKO;
  starSpinAnim->node->SetActive(player->StunnedTime > 0 || bothKnockedOut);
}

SCENE_NAMES(StarSpinAnim, starTemplate, path, spinDuration)
SCENE_NAMES(StarSpinController, isLeft, starSpinAnim)
