// Two players pick their fighters side by side. On one device the left one has the mouse, the right one the arrow keys
// and Enter, and with a touch screen each has a side; a stage comes next. On two devices in one house each picks on the
// left and sees the other's choice on the right; a clock runs, and ChoiceElsewhere leads on.
#pragma once
#include <optional>

#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/characters/char_animation_controller.h"

class CharacterNameController;
class CharacterSelect;
class MiddleSuperCanvas;

class CharacterSelect_CharacterController : public Component {  // one face on one side
public:
  CharacterNameID charNameID = CharacterNameID::UNKNOWN;
  bool leftSide = true;
  Ref<Template> avatarTemplate;

  void SelectCharacter();

  void OnStart() override;

private:
  SCENE_COMPONENT(CharacterSelect_CharacterController, Component)
};

struct CharacterSelectSide {
  Ref<Node> RollIn, NameSlider, CharGlow;
  Ref<Node> Characters;  // the faces stand here; none for a side that chooses on another device
  Ref<Node> BuyButtons;
  Ref<Button> Confirm;
  Ref<Group> MiddleSuper;
  Ref<MiddleSuperCanvas> superCanvas;
  Ref<Image> CurrentSelectionStats, ClanSymbol, DetailedStats;
  Ref<CharacterNameController> CurrentSelectionName;
  Ref<CharAnimationController> animController;
  CharacterNameID startingCharacter = CharacterNameID::UNKNOWN;

  CharacterNameID CurrentSelection = CharacterNameID::UNKNOWN;
  Ref<CharacterSelect_CharacterController> selectedCharacterController;
  std::vector<Ref<CharacterSelect_CharacterController>> faces;
  Ref<Node> unlockButton;
  Vec2 animScale;
  bool locked = false;
};

class ChoiceElsewhere : public Component {  // the other player's, on a device of their own
public:
  static inline Global<Ref<ChoiceElsewhere>> instance;  // null in local play

  enum : int { Running = 1, SettingUp = 2, Choosing = 3, Leaving = 99 };  // how far a side is
  virtual void SetThisPlayerState(int state) = 0;
  virtual int otherPlayerState() const = 0;

  virtual void SendCharacterSelectMessage(CharacterNameID character) = 0;
  virtual void SendCharacterReadyMessage(CharacterNameID character) = 0;
};

void ChooseLocalVersus();  // the next match is one of two players here

class CharacterSelect : public Component {
public:
  static inline Global<Ref<CharacterSelect>> instance;
  static void PlayAgain();  // after a battle of two here: both stand there as they were, and the stage stays

  bool PlayModelScene = true;  // the ring battle's own board otherwise
  CharacterSelectSide Left, Right;
  Ref<Template> face;
  Ref<Node> backButtonLocal, Title, VS;
  std::vector<Ref<Group>> bounceList;  // what fades in last
  Ref<Clip> backgroundMusic;
  Ref<Clip> cheer;  // the crowd, for each who is ready

  void SelectCharacter(CharacterSelect_CharacterController& chosen);  // once the screen stands
  void SelectOther(CharacterNameID character);                        // as the other device says
  void SideTicked(bool leftSide);                                     // locks that side, if its fighter may fight
  void PlayOnTwoDevices();
  void leftStatButtonClicked() { ShowStats(Left); }
  void rightStatButtonClicked() { ShowStats(Right); }
  void leftStatsCrossButton() { Left.DetailedStats->node->SetActive(false); }
  void rightStatsCrossButton() { Right.DetailedStats->node->SetActive(false); }

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

private:
  CharacterSelectSide& Side(bool left) { return left ? Left : Right; }
  void Choose(CharacterSelectSide& side, CharacterNameID character);
  Routine MeetOther(int state);
  void StartClock();
  void TimeControl();
  void TakeNearestOwned();
  void FillWithFaces(bool left);
  void ShowStats(CharacterSelectSide& side);
  Routine SetUpScreen();
  void ShowSide(CharacterSelectSide& side);
  Routine Wait(float seconds);  // whoever touches the screen waits no longer, and sees at once what still comes in
  void Bring(Tween part);
  void RollInSides();
  void FitSides();  // when the window has changed its shape
  void ScaleInFigure(CharacterSelectSide& side);
  void StartStatsPulse();
  void PulseStats();
  void TakeKeys();
  Routine GoToStageSelection();

  bool canSelect = false, doNotTweenAnims = true, bDisableUpdate = false;
  Ref<Node> lanObjectsHolder;  // the clock
  Ref<Label> selectionTimer;
  int selectionTime = 20;
  float statSize = 2.9f;  // one end of their pulse
  bool hurried = false, rematch = false;
  static inline Global<bool> again{false};
  std::vector<Tween> entry;
  std::optional<size_t> sidesShape;  // that they stand for; none before they come

  SCENE_COMPONENT(CharacterSelect, Component)
};
