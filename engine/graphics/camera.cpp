#include "engine/graphics/camera.h"

#include <algorithm>

Global<Vec2> screenSize(1280.f, 720.f);
static Global<std::vector<Camera*>> cameras;

void Camera::OnEnable() { cameras->push_back(this); }
void Camera::OnDisable() { std::erase(*cameras, this); }

std::vector<Camera*> CamerasInOrder() {
  auto all = *cameras;
  std::stable_sort(all.begin(), all.end(), [](const Camera* a, const Camera* b) {
    return std::pair(!a->target, a->order) < std::pair(!b->target, b->order);
  });
  return all;
}

Camera* Camera::Main() {
  Camera* main = nullptr;
  for (Camera* camera : *cameras)
    if (camera->layer == 0 && !camera->target && (!main || camera->order < main->order)) main = camera;
  return main;
}

Vec2 Camera::PixelSize() const { return target ? target->pixels : Vec2(screenSize); }

float Camera::Aspect() const {
  Vec2 pixels = PixelSize();
  return pixels.x / std::max(pixels.y, 1.f);
}

Placement Camera::View() const {
  Placement view = node->World() * Placement{{size * Aspect(), 0}, {0, size}, {}};
  view.origin += shake;
  return view;
}

Vec2 Camera::ToWorld(Vec2 pixels) const { return View() * (pixels / PixelSize() * 2 - Vec2{1, 1}); }
Vec2 Camera::ToPixels(Vec2 point) const { return (View().Inverse() * point + Vec2{1, 1}) / 2 * PixelSize(); }

SCENE_NAMES(Camera, size, shake, layer, order, clears, background)
