// Plays a lesson: asks first on which side the player likes to play, takes its steps one after the other, and leads on
// to the scene that whoever opened it wants next.
#pragma once
#include "engine/graphics/effects/overlay.h"
#include "game/battle_model/model/game_result.h"
#include "game/tutorial/lesson.h"

class DemoCanvas;
class TogglerForInteractiveTutorial;

class DemoManager : public Component {
public:
  static DemoManager* Instance();  // of the scene; null when it has none

  static inline Global<bool> enableShowHandSection{true};  // the next first lesson asks for the side
  static inline Global<bool> aimsOnly;                     // the short one about aiming is played in its place

  // What the lesson allows at this moment
  static inline Global<bool> touchBoolForDemo;        // to aim and shoot
  static inline Global<bool> flagForSwipeTouch;       // to switch the bubbles in hand
  static inline Global<std::string> currentSequence;  // the name of its step

  // Set in the scene
  Ref<Lesson> BasicTutorial, AdvancedTutorial, AimingTutorial;
  bool IsAdvancedTutorialMode = false;  // for a scene that was started by itself
  int StartFromStage = 0;               // for whoever writes a lesson
  float SpeedSegmentTimer = 20;         // seconds of a step in which something is counted
  float patience = 15;                  // seconds until a player who only watches has a turn
  Ref<DemoCanvas> demoCanvas;
  Ref<Node> panelChooseHands;
  Ref<TogglerForInteractiveTutorial> flipper;
  Ref<Node> skipButtons, AdvancedSkipButton;  // in the long lesson the opponent's bubbles need the corner
  Ref<Node> fighters;                         // that the long lesson begins and ends with
  Ref<Node> DemoSceneHolder;                  // the battle
  Ref<Node> water;                            // in its place until it comes
  Ref<Overlay> fadeEffect;
  Ref<Node> rechargeSequenceAnim;

  // Buttons
  void LeftHandButtonClick() { ChooseHand(1); }
  void RightHandButtonClick() { ChooseHand(-1); }
  void OnTapToTryButtonClick() { shows = false; }
  void OnSkipButtonClick();
  void finishTutorial();

  // The step that is played
  const LessonStep* Step() const;                                       // null before the first and after the last
  bool CanShoot(int entry) const;                                       // a shot into that lane counts
  bool Shows() const { return shows; }                                  // the glove does it
  bool Plays() const { return touchBoolForDemo || flagForSwipeTouch; }  // the player does
  int Done() const { return done; }                                     // of its count; -1 while nothing is to be done
  int currentStage = -1;
  int numberSkipped = 0;

  // What was done in it: by the player (left) and by the opponent
  int& Counter(Model::Player who, LessonCount what);
  int Counter_PlayerLeftShot = 0, Counter_PlayerRightShot = 0;
  int Counter_PlayerLeftRainbow = 0, Counter_PlayerRightRainbow = 0;
  int Counter_PlayerLeftMatch = 0, Counter_PlayerRightMatch = 0;
  int swipeCounter = 0, counterForTrash = 0;
  bool Trigger_Stunned_Start = false, Trigger_Stunned = false;  // somebody was stunned; and is awake again

  void OnStart() override;

private:
  void ChooseHand(int side);
  void Begin();
  void BeginFade();
  void Rest();  // the player may do nothing
  int CountDone() const;
  Routine Play();
  void GoToNextTutorial();
  Routine PlayStep();
  Routine SetBoard();
  Routine Demonstrate();
  Routine TakeTurn();
  Routine Compete();
  Routine Celebrate();
  void DestroyPlayerBalls();

  Ref<Lesson> lesson;  // that is played
  bool shows = false;
  int done = -1;
  bool finished = false;

  SCENE_COMPONENT(DemoManager, Component)
};
