#include "game/battle_model/view/view_pop_animations.h"

#include "engine/graphics/effects/particles.h"

using Model::BubbleTypes;

const View_PopAnimations::BubbleHitEffectData* View_PopAnimations::Find(BubbleTypes type,
                                                                        const std::string& customAnimKey) const {
  auto first = [&](BubbleTypes kind, const std::string& key) -> const BubbleHitEffectData* {
    auto found = std::ranges::find_if(
        effects, [&](auto& effect) { return effect.bubbleType == kind && effect.animationKey == key; });
    return found == effects.end() ? nullptr : &*found;
  };
  if (type == BubbleTypes::NA) return nullptr;
  for (const std::string& key : {customAnimKey, std::string()})
    for (BubbleTypes kind : {type, BubbleTypes::NA})
      if (auto found = first(kind, key)) return found;
  return nullptr;
}

void View_PopAnimations::PlayHitEffectByBubbleType(BubbleTypes type, const std::string& customAnimKey, int basedLayer,
                                                   Vec2 place) const {
  if (auto found = Find(type, customAnimKey))
    PlayEffect(found->effect, place, basedLayer + found->offsetLayer, found->color, found->scale);
}

SCENE_NAMES(View_PopAnimations, effects)
