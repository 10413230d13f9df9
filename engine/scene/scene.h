// Scenes: what the game is made of at one time. Their files lie in `content/Scenes`; template.h says how they are
// written.
#pragma once
#include <memory>
#include <string>

#include "engine/core/event.h"
#include "engine/core/global.h"

class Node;
class Object;
class SceneBuild;

// When the frame is over: the old scene is told and destroyed, then the new one is created, shown and told.
// The old one stays when the new one can't be built. Capitals in the name don't matter. Throws when there is none.
void LoadScene(const std::string& name);
const std::string& ActiveScene();  // as its file is called
bool HasScene(const std::string& name);

// For whoever takes some time to leave a scene, behind a curtain say. It gives an object that lives until the next
// scene begins or can't be built, and until then LoadScene does nothing. Null when somebody is on the way already.
Object* BeginLeaving();

inline Global<Event<const std::string&>> sceneEnds;    // with its name, before its objects are destroyed
inline Global<Event<const std::string&>> sceneBegins;  // with its name, once its objects are created and enabled

// To the top of the tree, and from now on it outlives its scene, with all below it and all that runs on it.
void KeepAcrossScenes(Node* node);

// A scene that loads a little in each frame while the game goes on. Several may load at once.
class SceneLoading {
public:
  explicit SceneLoading(const std::string& name);
  ~SceneLoading();

  float Progress() const;  // up to 0.9 while it loads and waits, 1 once it is the scene
  void Activate() { held = false; }
  bool Failed() const { return failed; }  // the log says why

private:
  friend void GoOnLoading();
  void GoOn();  // and becomes the scene when it is ready and nobody holds it
  void Read();

  std::string name;
  std::unique_ptr<SceneBuild> build;
  bool held = true, ready = false, failed = false, active = false;
};
// `held`: waits for Activate() when it is ready. Letting go of a held one gives it up.
std::shared_ptr<SceneLoading> LoadSceneInBackground(const std::string& name, bool held = false);

// For developers: looks whether files of the scene, or of open panels, were saved since, and shows them anew.
// What can't be built stays as it was.
void ShowSavedFiles();
