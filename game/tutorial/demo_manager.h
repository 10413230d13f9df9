// Plays a lesson: asks first on which side the player likes to play, takes its steps one after the other, and leads on
// to the scene that whoever opened it wants next.
#pragma once
#include "engine/audio/clip.h"
#include "engine/graphics/effects/overlay.h"
#include "game/tutorial/lesson.h"

class DemoCanvas;

class DemoManager : public Component {
public:
  static DemoManager* Instance();  // of the scene; null when it has none

  // What the lesson allows at this moment
  static inline Global<bool> touchBoolForDemo;        // to aim and shoot
  static inline Global<bool> flagForSwipeTouch;       // to switch the bubbles in hand
  static inline Global<std::string> currentSequence;  // the name of its step

  // Set in the scene
  Ref<Lesson> BasicTutorial, AdvancedTutorial;
  bool IsAdvancedTutorialMode = false;  // for a scene that was started by itself
  Ref<DemoCanvas> demoCanvas;
  Ref<Node> panelChooseHands;
  Ref<Node> skipButtons;
  Ref<Node> DemoSceneHolder;  // the battle
  Ref<Node> water;            // in its place until it comes
  Ref<Overlay> fadeEffect;
  float patience = 15;  // seconds until a player who only watches has a turn

  // Buttons
  void LeftHandButtonClick() { ChooseHand(1); }
  void RightHandButtonClick() { ChooseHand(-1); }
  void OnTapToTryButtonClick() { shows = false; }
  void OnSkipButtonClick();
  void finishTutorial();

  const LessonStep* Step() const;       // that is played; null before the first and after the last
  bool CanShoot(int entry) const;       // a shot into that lane counts
  bool Shows() const { return shows; }  // the glove does it
  bool Plays() const { return touchBoolForDemo || flagForSwipeTouch; }  // the player does
  int currentStage = -1;
  int numberSkipped = 0;

  // What the player has done in this step
  int swipeCounter = 0, counterForTrash = 0, counterForShots = 0;

  void OnStart() override;

private:
  void ChooseHand(int side);
  void Begin();
  void BeginFade();
  void SetBoard(const LessonStep& step);
  void Rest();  // the player may do nothing
  int Done(const LessonStep& step) const;
  Routine Play();
  Routine PlayStep();
  Routine Demonstrate();
  Routine TakeTurn();
  Routine Celebrate();

  Ref<Lesson> lesson;  // that is played
  bool shows = false;
  bool finished = false;

  SCENE_COMPONENT(DemoManager, Component)
};
