// The door to the lesson. Whoever opens it says which scene comes afterwards: the lesson leads there when it is over or
// skipped.
#pragma once
#include <string>

class TutorialDataManager {
public:
  // selectionHand: the player first chooses the side to play on. preload: only gets ready, the caller opens it with
  // AsyncSceneLoader::ActivePreloadScene.
  static void LoadBasicTutorial(const std::string& nextScene, bool showLoadingScreen, bool selectionHand, bool preload);

  static bool AsksForHand();
  static void StartBattle();  // the one that the lesson happens in
  static void GoOn();         // to the scene that comes next; once for each lesson
};
