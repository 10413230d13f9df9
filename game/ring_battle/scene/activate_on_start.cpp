#include "game/ring_battle/scene/activate_on_start.h"

#include "engine/scene/scene.h"
#include "game/battle_model/view/view_camera.h"
#include "game/ring_battle/rules/ring_geometry.h"

using AspectRatio = View_AspectRatioManager::AspectRatio;

static std::vector<AspectRatio> Shapes() { return {{16, 9, 5, Model::UniversalX}, {4, 3, 6.7f, Model::UniversalX}}; }

ActivateOnStart* ActivateOnStart::Instance() { return FindFirst<ActivateOnStart>(true); }

float ActivateOnStart::SizeFor(Vec2 screen) {
  return View_AspectRatioManager::BestFit(Shapes(), {std::max(screen.x, screen.y), std::min(screen.x, screen.y)})
      .OrthographicSize;
}

void ActivateOnStart::SetOrthographicSize(Camera& camera) { camera.size = SizeFor(screenSize); }

void ActivateOnStart::OnCreate() { FindFirst<View_AspectRatioManager>(true)->AspectRatios = Shapes(); }

SCENE_NAMES(ActivateOnStart)
