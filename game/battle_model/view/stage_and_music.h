// What a battle is fought before and to: its stage, which can darken and flash, and its music.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"

class InGameBackgroundController : public Component {
public:
  std::vector<Ref<Image>> images;
  Color puzzleColor, extremeColor, inkColor;  // the stage is multiplied by them

  static InGameBackgroundController* instance();  // of the scene; null when it has none

  void InitializeStage();
  void SetBackgroundImageColor(Color aNewColor, float duration, Ease ease);
  void EnableInkSequenceDark(bool enable);  // for the finisher
  Tween PlayPureColorFlash(Color fromColor, Color toColor, float duration, int loop, Loop loopType);

  void OnStart() override { InitializeStage(); }

private:
  Color currentBGColor;

  SCENE_COMPONENT(InGameBackgroundController, Component)
};

class InGameBGMController : public Component {  // offline it plays as soon as the scene is there
public:
  static void SetupBGM();  // online, when the gates close
  void SetBGM();

  void OnCreate() override;

private:
  static int ChooseMusic();

  SCENE_COMPONENT(InGameBGMController, Component)
};
