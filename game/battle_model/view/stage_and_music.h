// What a battle is fought before and to: its stage, which can darken and flash, and its music.
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"

class MusicTitlePopup;

class InGameBackgroundController : public Component {  // on the strip's parent
public:
  Ref<Node> loopTransform;                    // the strip: the stage's picture several times, side by side
  float scrollSpeed = 60;                     // seconds in which it moves on by one picture; negative: to the right
  Color puzzleColor, extremeColor, inkColor;  // the stage is multiplied by them
  std::vector<Ref<Node>> crowd;               // rows of spectators before it, from the back

  static InGameBackgroundController* instance();  // of the scene; null when it has none

  void InitializeStage();
  void SetBackgroundImageColor(Color aNewColor, float duration, Ease ease);
  void EnableInkSequenceDark(bool enable);  // for the finisher
  Tween PlayPureColorFlash(Color fromColor, Color toColor, float duration, int loop, Loop loopType);
  void Cheer(float strength);  // the crowd jumps: 1 for a great shot, at most 2

  void OnStart() override { InitializeStage(); }
  void OnFrame() override;

private:
  void InitImages();
  void SetupByMode();
  void StartLoopAnimation();

  std::vector<Ref<Image>> images;  // all of the strip, and the crowd's
  std::vector<Vec2> seats;         // where the rows of the crowd belong
  Color currentBGColor;
  float excitement = 0;

  SCENE_COMPONENT(InGameBackgroundController, Component)
};

class InGameBGMController : public Component {  // offline it plays as soon as the scene is there
public:
  Ref<Template> musicTitleTemplate;  // a MusicTitlePopup
  Ref<Node> popupParent;
  int theme = 0;  // the track of this kind of battle, where it is played for itself and not on a stage

  static void SetupBGM();  // online, as the battle begins
  void SetBGM();

  void OnCreate() override;

private:
  int ChooseMusic() const;

  Ref<MusicTitlePopup> musicTitlePopup;

  SCENE_COMPONENT(InGameBGMController, Component)
};
