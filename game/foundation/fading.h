// The picture that lies over a scene when it starts and fades away. A scene that came from behind the curtain starts
// without it.
#pragma once
#include <string>
#include <vector>

#include "engine/core/global.h"
#include "engine/core/hook.h"
#include "engine/graphics/effects/overlay.h"

class Fading : public Overlay {
public:
  static inline Global<std::vector<Ref<Fading>>> allInstances;
  static inline Global<std::string> ignoreFadeSceneName;
  static void StopFadeInScene(const std::string& name) { ignoreFadeSceneName = name; }
  static bool isAnyFading();
  static inline Hook<bool()> gatesShut;  // what opens by itself needs no fade

  float BeginFade(int direction);  // -1 uncovers the scene, 1 covers it; gives the speed
  void StopFade();                 // uncovered at once
  bool isFading() const;

  void OnStart() override;
  void OnFrame() override;
  void OnDestroy() override;

private:
  bool uncoversItself = true;  // else somebody calls BeginFade
  float fadeSpeed = 0.8f;      // of the whole way, each second
  float alpha = 1;
  int fadeDir = 0;

  SCENE_COMPONENT(Fading, Overlay)
};
