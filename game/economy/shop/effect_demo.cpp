#include "game/economy/shop/effect_demo.h"

#include "engine/scene/template.h"

Node* ShowEffectDemo(Node* parent, const std::string& name) {
  for (Node* old : parent->Children()) Destroy(old);
  return Instantiate("Shop/EffectDemos/" + name, parent);
}
