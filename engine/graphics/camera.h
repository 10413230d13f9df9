// What looks at the world: from its node's place, turned as that is, `size` units up and down from there.
// Pixels count from the lower left corner of the screen.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/graphics/render_texture.h"

extern Global<Vec2> screenSize;  // in pixels; kept by the app

class Camera : public Component {
public:
  float size = 5;      // half the height that it shows, in units of the world
  Vec2 shake;          // moves what is seen, but not the node and what hangs on it
  int layer = 0;       // of what it draws
  int order = 0;       // of several cameras on the screen, greater ones draw over the others
  bool clears = true;  // fills the screen with its background first
  Color background{0, 0, 0, 1};
  Ref<RenderTexture> target;  // draws there, before all cameras of the screen

  static Camera* Main();  // the one of layer 0 that draws on the screen first; null when there is none

  float Aspect() const;    // width by height
  Vec2 PixelSize() const;  // of what it draws on
  Placement View() const;  // from the square -1 to 1 that fills the screen into the world
  Vec2 ToWorld(Vec2 pixels) const;
  Vec2 ToPixels(Vec2 point) const;

  void OnEnable() override;
  void OnDisable() override;

  SCENE_COMPONENT(Camera, Component)
};

std::vector<Camera*> CamerasInOrder();  // as they draw
