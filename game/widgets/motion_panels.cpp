#include "game/widgets/motion_panels.h"

#include "engine/motion/moves.h"
#include "engine/ui/group.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/main_thread_dispatcher.h"

Sequence MotionPanelsControler::MoveTo(bool toEnd) {
  Sequence all(this);
  for (auto& one : m_motionPanelAnims) {
    Tween move = Move(one->panel.Get(), toEnd ? one->endPos : one->beginPos, one->duration).Ease(one->ease);
    if (m_animation == APPEND) all.Append(move);
    else all.Join(move);
  }
  return all;
}

void MotionPanelsControler::MoveTo(Node* trans, Vec2 pos, float duration, Ease ease) {
  Move(trans, pos, duration).Ease(ease);
}

void MotionPanelsControler::CheckConditions() {
  if (!m_preCondition || m_preCondition()) Animate();
}

void MotionPanelsControler::Animate() {
  MoveTo(!m_isBiDirectional || m_state != 1);
  if (m_isBiDirectional) m_state = 1 - m_state;
}

void MotionPanelsControler::OnEnable() {
  if (m_executer) Listen(m_executer->click, &MotionPanelsControler::CheckConditions);
}

void MotionPanel::MoveTo(Vec2 pos, float duration, Ease ease) {
  anim.Kill();
  anim = Move(node, pos, duration).Ease(ease);
}

// ---- Switching

void CanvasSwitcher::OnControlButtonCliked() {
  EnableCanvas();
  DisableCanvas();
  GameAudio::PlayButtonSound();
}

static void Show(std::vector<Ref<Node>>& canvases, bool on) {
  std::erase_if(canvases, [](auto& canvas) { return !canvas; });
  for (auto& canvas : canvases) canvas->SetActive(on);
}

void CanvasSwitcher::EnableCanvas() {
  Show(m_ToBeEnabled, true);
  if (!m_isAnimationOn) return;
  for (auto& canvas : m_ToBeEnabled)
    if (auto group = canvas->InChildren<Group>()) fadeAnim = Fade(group, 1, 1).From(0.0f);
}

void CanvasSwitcher::DisableCanvas() {
  Show(m_ToBeDisabled, false);
  if (!hidesOtherPages) return;
  for (auto& page : m_ToBeEnabled)
    for (Node* other : page->Parent()->Children())
      if (!std::ranges::count(m_ToBeEnabled, other, &Ref<Node>::Get)) other->SetActive(false);
}

void CanvasSwitcher::OnEnable() {
  if (m_controlButton) Listen(m_controlButton->click, &CanvasSwitcher::OnControlButtonCliked);
  if (!m_controlToggleButton) return;
  Listen(m_controlToggleButton->changed, &CanvasSwitcher::OnToggled);
  auto open = IfHere([this] {
    if (m_controlToggleButton->on) OnControlButtonCliked();  // off if another tab was opened since OnEnable
  });
  if (m_controlToggleButton->on) MainThreadDispatcher::Invoke(open, 0.1f);
}

// ---- Moving after a delay

void MoveAfterSeconds::OnCreate() { originalPosition = local ? PlaceOf(node) : node->WorldPosition(); }

void MoveAfterSeconds::OnEnable() {
  if (!playOnEnable) return;
  LogDebug("Play " + node->name + " move after enabling object");
  MoveToTargetPosition();
}
void MoveAfterSeconds::OnStart() {
  if (!playOnStart) return;
  LogDebug("Play " + node->name + " move after start");
  MoveToTargetPosition();
}

Tween MoveAfterSeconds::MoveTo(Vec2 place) {
  Tween move = local ? Move(node, place, duration) : MoveWorld(node, place, duration);
  return move.Ease(easeType).RealTime();
}

void MoveAfterSeconds::MoveToTargetPosition(std::function<void()> onDone) {
  Tween move = MoveTo(targetPosition);
  if (from) move.Backwards();
  move.Delay(timeToWait);
  if (onDone) move.Done(this, std::move(onDone));
}

void MoveAfterSeconds::MoveToOriginalPosition(std::function<void()> onDone) {
  Tween move = MoveTo(originalPosition);
  if (onDone) move.Done(this, std::move(onDone));
}

SCENE_NAMES(MotionPanleAnimation, beginPos, endPos, duration, ease, panel)
SCENE_NAMES(MotionPanelsControler, m_motionPanelAnims, m_animation, m_isBiDirectional, m_executer, CheckConditions,
            MovetoEnd, MovetoStart)
SCENE_NAMES(MotionPanel, beginPos, endPos, duration, ease, MoveToBegin, MoveToEnd)
SCENE_NAMES(CanvasSwitcher, m_ToBeEnabled, m_ToBeDisabled, hidesOtherPages, m_isAnimationOn, m_controlButton,
            m_controlToggleButton)
SCENE_NAMES(MoveAfterSeconds, targetPosition, easeType, timeToWait, duration, playOnStart, playOnEnable, from, local)
