// Opens the lessons.
#pragma once
#include <string>

class TutorialDataManager {
public:
  // The first lesson, and the scene that follows it.
  static void LoadBasicTutorial(const std::string& nextScene, bool showLoadingScreen, bool selectionHand, bool preload);
  static const std::string& NextScene();
};
