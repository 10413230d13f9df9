// A finger on one side of the battle's screen: its height picks the aim, letting go shoots, a button switches.
// It works like a sling: low fingers aim at the upper ends of the rings, high ones at the lower ends.
#pragma once
#include "engine/audio/clip.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/battle_model/controls/control_base.h"
#include "game/battle_model/model/aim_target.h"

class Control_Input : public Control_Base<Control_Input> {
public:
  static constexpr int Order = -10;  // before the view, so that the aim line follows the finger in the same frame

  Ref<Image> controlImage;                        // the area to touch
  Ref<Node> PointTop, PointBottom, PointCuttOff;  // a finger that crosses the last one towards the middle cancels
  Ref<Button> ButtonSwitcher;
  Ref<Clip> aimSound;

  void PointerDown();  // bound to the area's control
  void PointerUp();
  void Switcher();
  bool IsControlActive() const;  // a person plays this side here
  bool Touching() const { return touching; }
  std::optional<Vec2> Finger() const;                  // in the world, while one aims by its place
  Model::AimTarget AimOf(float from, float to) const;  // for a finger that came down there and is here, in pixels
  float HeightOf(Model::AimTarget aim) const;          // where a finger has to be for it

  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnLateFrame() override;

  // The aim for a finger at that height above the screen's lower edge.
  static Model::AimTarget SegmentAt(float y, float top, float bottom, float sensitivity);

private:
  struct Reach {
    float top, bottom;
  };
  Reach ReachOfFinger() const;
  void OnGameResult(Model::GameResult result, bool afterFinished) { Release(); }
  void Release();
  bool MeantForFight() const;  // a touch that comes now
  void UpdateInput();
  void FollowFinger(const Touch& finger);
  bool HasKeys() const;  // of two players at one computer the right one has them, the left one the mouse
  void ReadKeys();
  void Request();  // what finger and keys want of the match
  void AimAndShoot(Model::Model_Player& player);

  double shootsFrom = 0;  // real time: earlier touches still hurry what comes before the fight

  bool touching = false;
  int touchID = 0;  // the finger that aims
  std::optional<Vec2> LastTouchPos;
  float began = 0;  // where it came down, for rules that measure its way

  bool TryShoot = false;                                  // a shot is wanted; waits until there is an aim
  Model::AimTarget AimSegment = Model::AimTarget::NA;     // where it would go; Cancel: nowhere any longer
  Model::AimTarget kept = Model::AimTarget::NA;           // of a shot that waits for the fighter
  Model::AimTarget lastKeyAim = Model::AimTarget::Trash;  // the keys go on from there

  SCENE_COMPONENT(Control_Input, Control_Base<Control_Input>)
};

float HeightForFingers();  // of the screen, in pixels: what a finger's way is measured by

class Control_Manager : public Component {  // shows only the controls that somebody here uses
public:
  Ref<Control_Input> LeftControl, RightControl;

  void OnCreate() override;
  void OnFrame() override;

  SCENE_COMPONENT(Control_Manager, Component)
};

class DoubleTapController : public Control_Base<DoubleTapController> {  // two taps on the portrait break a stun
public:
  Ref<Image> m_ImageToTap;
  float m_MaxDoubleTapTime = 1;

  void OnCreate() override;
  void OnFrame() override;

private:
  void ResetTapState();

  int TapCount = 0;
  float m_ElapsedTimeSinceFirstTap = 0;

  SCENE_COMPONENT(DoubleTapController, Control_Base<DoubleTapController>)
};

// In the settings: how far a finger has to move from one aim to the next.
class UserControlSensitiveSlider : public Component {
public:
  Ref<Clip> sound;

  void OnCreate() override;

private:
  void Save(float value);

  SCENE_COMPONENT(UserControlSensitiveSlider, Component)
};
