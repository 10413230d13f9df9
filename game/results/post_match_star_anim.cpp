#include "game/results/post_match_star_anim.h"

#include "engine/core/random.h"
#include "engine/motion/moves.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"

void PostMatchStarAnim::OnCreate() {
  auto img = node->Get<Image>();
  const float way = Random(0.0f, 360.0f) * float(M_PI) / 180;
  const float distance = 0.2f * distScale * Random(0.5f, 1.5f) * 720;  // 720 is the screen's height
  const Vec2 target = node->rect->position + Vec2{std::cos(way), std::sin(way)} * distance;
  img->color.a = 0;
  Sequence flight(this);
  flight.RealTime();
  flight.Wait(0.3f).Then([=, this] {
    img->color = {};
    node->angle = Random(0.0f, 360.0f);
  });
  flight.Append(Move(node, target, 1).Ease(Ease::OutCirc)).Join(Fade(img, 0, 1).Ease(Ease::Linear));
  flight.Then([this] { Destroy(node); });
}

SCENE_NAMES(PostMatchStarAnim, distScale)
