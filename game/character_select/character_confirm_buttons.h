// The buttons that settle the choice of a fighter, and the clock that presses one when time is up.
#pragma once
#include "engine/audio/clip.h"
#include "game/character_select/character_select_panel.h"

// Grows anew with each choice, and pulses while it may be pressed. The fighter celebrates, then the choice holds.
class CharacterConfirmButton : public CharacterSelectListener {
public:
  Ref<Button> btn;       // none: that of its own node
  Ref<Node> backButton;  // comes in with the faces; may be missing
  Ref<Clip> cheer;       // the crowd, as the fighter is ready

  virtual void OnClick();
  void OnSelectionChanged(CharacterNameID character) override;
  void OnPanelEnterDone() override;

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  static void RememberChoice();  // for the next visit

protected:
  virtual void OnLocked() = 0;
  float celebrates = 3;  // seconds before that

private:
  Routine DelayLockPlayer();
  void PulseOn();

  Vec2 originScale;
  Tween tw;

  SCENE_COMPONENT(CharacterConfirmButton, CharacterSelectListener)
};

class CharacterSelectConfirmButton : public CharacterConfirmButton {  // in the lobby of online matches
public:
  Ref<Button> enhancerButton;
  Event<> locked;  // for the lobby

  void OnClick() override;

protected:
  void OnLocked() override { locked.Raise(); }

  SCENE_COMPONENT(CharacterSelectConfirmButton, CharacterConfirmButton)
};

class CharacterSelectCountDownTimer : public CharacterSelectListener {
public:
  static constexpr int CHARACTER_SELECT_TIME = 20;

  Event<> OnTimeOut;  // just before the button is pressed for the chosen one, or the nearest that may fight
  Ref<Node> group;
  Ref<Label> timerText;
  Ref<Button> confirmButton;

  void OnPanelEnterDone() override;
  void OnTimeChanged();
  void OnConfirmClicked();

  void OnCreate() override { originScale = group->scale; }
  void OnEnable() override;
  void OnDisable() override;

private:
  void ShowTime();

  Vec2 originScale;
  int time = CHARACTER_SELECT_TIME;

  SCENE_COMPONENT(CharacterSelectCountDownTimer, CharacterSelectListener)
};
