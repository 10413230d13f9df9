// Leads from scene to scene while the game goes on, behind the curtain or without it. Main thread, real time: a game
// that stands still can be left as well. From the call on the old scene takes no touches and no keys, and who wants to
// go elsewhere is refused.
//   AsyncSceneLoader::LoadWithLoadingScreen("QuickPlay");
#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/motion/ease.h"

class SceneLoading;

class AsyncSceneLoader : public Component {
public:
  static AsyncSceneLoader* instance();

  // The curtain falls, the scene changes behind it, after the delay (0.1 s or less is none) or a touch, and the
  // curtain rises. Without autoHideLoadingScreen the new scene has to raise it: LoadingScreenController::FlyOut.
  static void LoadWithLoadingScreen(const std::string& sceneName, float minimumDelayInSeconds = 0,
                                    bool autoHideLoadingScreen = true) {
    Load(sceneName, minimumDelayInSeconds, true, autoHideLoadingScreen);
  }
  static void Load(const std::string& sceneName, float minimumDelayInSeconds = 0, bool showLoadingScreen = false,
                   bool autoHideLoadingScreen = true);

  // One scene ahead of time, and the change to it when it is wanted.
  static void PreloadScene(const std::string& sceneName);
  static void ActivePreloadScene(bool showLoadingScene);

private:
  Routine LoadRoutine(std::string sceneName, float minimumDelay, bool showLoadingScreen, bool autoHide);
  Routine ActivateBehindCurtain();

  SCENE_COMPONENT(AsyncSceneLoader, Component)
};

class AnimToScene {
public:
  // Changes the scene once all of these have shrunk away. `beforeSceneActive` is called just before. False without a
  // name, and when somebody is on the way already.
  static bool ScaleOutThenLoad(const std::string& sceneName, const std::vector<Ref<Node>>& objectListToScaleOut,
                               Ease ease = Ease::InBack, float duration = 0.5f,
                               std::function<void()> beforeSceneActive = {});
};
