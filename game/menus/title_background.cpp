#include "game/menus/title_background.h"

#include "engine/core/clock.h"
#include "engine/graphics/graphics_context.h"
#include "engine/ui/image.h"

void titleBackground::OnCreate() {
  material = Get<Material>("Sprites/Default")->Copy();
  node->Get<Image>()->material = material.get();
}

void titleBackground::OnFrame() {
  if (GraphicsContext::Software()) return;  // scrolling redraws the whole screen, which is slow without a GPU
  material->offset.x = float(-std::fmod(now.time * waveSpeed, 1));
}

SCENE_NAMES(titleBackground, waveSpeed)
