#include "game/tutorial/demo_collision.h"

#include "engine/ui/canvas.h"
#include "game/battle_model/view/sorting_layer_order.h"
#include "game/battle_model/view/view_core.h"
#include "game/battle_model/view/view_pop_animations.h"

using Model::BubbleTypes;

void DemoCollision::OnStart() {
  static constexpr std::array COLOURS{BubbleTypes::Red,  BubbleTypes::Green,  BubbleTypes::Yellow,
                                      BubbleTypes::Blue, BubbleTypes::Orange, BubbleTypes::Purple};
  auto canvas = CanvasOf(node);
  const auto places = node->Children();
  for (size_t i = 0; node->name == "Demo" && i < std::min(places.size(), COLOURS.size()); i++) {
    const Vec2 place = canvas->ToWorld(canvas->FromPixels(ScreenBox(places[i]).Middle()));
    View_Core::Instance()->PopAnimations->PlayHitEffectByBubbleType(COLOURS[i], "", EFFECT_OVER_CHARACTER, place);
  }
  Start(&DemoCollision::Vanish);
}

Routine DemoCollision::Vanish() {
  co_await Seconds{2};
  Destroy(node);
}

SCENE_NAMES(DemoCollision)
