// Panels that slide between two places, and buttons that change what is shown. On the game's clock.
#pragma once
#include <functional>

#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/toggle.h"

class MotionPanleAnimation : public Component {  // the way of one panel; plain data
public:
  Vec2 beginPos, endPos;
  float duration = 0.5f;
  Ease ease = Ease::Unset;
  Ref<Node> panel;

  SCENE_COMPONENT(MotionPanleAnimation, Component)
};

class MotionPanelsControler : public Component {
public:
  enum AnimationType { APPEND = 0, JOIN = 1 };  // one after another, or all at once

  std::function<bool()> m_preCondition;  // a click does nothing while this says no

  // They begin by themselves; more can be added to what they return.
  Sequence MovetoEnd() { return MoveTo(true); }
  Sequence MovetoStart() { return MoveTo(false); }
  Sequence MoveTo(bool toEnd);
  void MoveTo(Node* trans, Vec2 pos, float duration, Ease ease);

  void CheckConditions();
  void Animate();  // to the end, or there and back in turns

  void OnEnable() override;

private:
  std::vector<Ref<MotionPanleAnimation>> m_motionPanelAnims;
  AnimationType m_animation = APPEND;
  bool m_isBiDirectional = false;
  Ref<Button> m_executer;
  uint32_t m_state = 0;  // 1: the next click leads back

  SCENE_COMPONENT(MotionPanelsControler, Component)
};
SCENE_ENUM(MotionPanelsControler::AnimationType, APPEND, JOIN)

class MotionPanel : public Component {
public:
  Vec2 beginPos, endPos;
  float duration = 0.5f;
  Ease ease = Ease::Unset;

  void MoveTo(Vec2 pos, float duration, Ease ease);
  void MoveToBegin() { MoveTo(beginPos, duration, ease); }
  void MoveToEnd() { MoveTo(endPos, duration, ease); }

private:
  Tween anim;

  SCENE_COMPONENT(MotionPanel, Component)
};

class CanvasSwitcher : public Component {  // shows some and hides others, by a button or by a toggle of a tab bar
public:
  void OnControlButtonCliked();
  void EnableCanvas();
  void DisableCanvas();

  void OnEnable() override;

private:
  void OnToggled(bool) { OnControlButtonCliked(); }

  std::vector<Ref<Node>> m_ToBeEnabled, m_ToBeDisabled;
  bool m_isAnimationOn = false;  // they fade in
  Ref<Button> m_controlButton;
  Ref<Toggle> m_controlToggleButton;
  Tween fadeAnim;

  SCENE_COMPONENT(CanvasSwitcher, Component)
};

class MoveAfterSeconds : public Component {  // on real time
public:
  void MoveToTargetPosition(std::function<void()> onDone = {});
  void MoveToOriginalPosition(std::function<void()> onDone = {});

  void OnCreate() override;
  void OnEnable() override;
  void OnStart() override;

private:
  Tween MoveTo(Vec2 place);

  Vec2 targetPosition, originalPosition;
  Ease easeType = Ease::OutBack;
  float timeToWait = 0, duration = 1;
  bool playOnStart = true, playOnEnable = true;
  bool from = false;   // jumps to the target and comes back
  bool local = false;  // places count from its parent, not in the world

  SCENE_COMPONENT(MoveAfterSeconds, Component)
};
