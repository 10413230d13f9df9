// What draws the eye: pictures that pulse, icons that come in one after another, buttons that bounce.
#pragma once
#include "engine/core/hook.h"
#include "engine/ui/button.h"
#include "game/foundation/interactive_ui_element.h"

class MovingPulseUIElement : public InteractiveUIElement {  // its picture moves to a place and back
public:
  void InitializeLocalVariables() override;
  void Animate() override;
  void Hide() override {}
  void CheckSettings() override;

private:
  Vec2 m_PulsingOffset;  // the place, not a way from where it rests
  bool m_FlipX = false, m_FlipY = false;

  SCENE_COMPONENT(MovingPulseUIElement, InteractiveUIElement)
};

class StationaryPulseUIElement : public InteractiveUIElement {  // its picture grows and shrinks
public:
  void InitializeLocalVariables() override {}
  void Animate() override;
  void Hide() override {}

  SCENE_COMPONENT(StationaryPulseUIElement, InteractiveUIElement)
};

class ChainBounce : public Component {
public:
  Ease customEase = Ease::OutBack;
  std::vector<Ref<Node>> rectTransList;

  void SetInitScale(float initScale);
  // Each begins `delay` after the one before it.
  Sequence PlayAnimation(float fromScale, float toScale, float duration, float delay);
  Sequence PlayAnimationAlpha(float fromScale, float toScale, float duration, float delay);  // those with a Group only

private:
  void Restart();

  Sequence chainAnimSequence;

  SCENE_COMPONENT(ChainBounce, Component)
};

class ButtonBounce : public Component {  // bounces once, then pulses if it is an arrow or ends a lesson
public:
  Ref<Node> NextNode;     // the next of a chain,
  float waitToStart = 0;  // that begins so long after this one

  static inline Hook<void()> finishTutorial;

  void StartBounce();
  void TurnOffInteractable();  // of the whole chain
  bool isRightSideCharacter() const { return RightHandSideCharacter; }

  void OnEnable() override;
  void OnStart() override;
  void OnFrame() override;

private:
  Routine WaitForPulse();
  void TaskOnClick();
  void StartNext();
  void Bounce();
  void SetSize(float size);

  bool IsTutorialButton = false;
  float startDelay = 7;                 // seconds until a lesson's button pulses
  bool RightHandSideCharacter = false;  // it is mirrored
  bool bouncing = false, startBounce = false, nextBounce = false, initialSetupFinished = false;
  size_t phase = 0;
  float changeTimer = 0, MeWas = 1, MeToBe = 1;

  SCENE_COMPONENT(ButtonBounce, Component)
};
