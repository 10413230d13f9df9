#include "game/widgets/toggles.h"

#include "engine/motion/moves.h"
#include "game/foundation/main_thread_dispatcher.h"

void ButtonToggle::OnStart() { node->InChildren<Button>(true)->click.Add(this, &ButtonToggle::TurnOn); }

void ToggleScaleAnimator::OnStart() {
  bool on = node->Get<Toggle>()->on;
  ShowImage(on);
  if (on) MainThreadDispatcher::Invoke(IfHere([this] { OnChanged(node->Get<Toggle>()->on); }), 0.1f);
}

void ToggleScaleAnimator::ShowImage(bool on) {
  m_activeImage->node->SetActive(on);
  m_inActiveImage->node->SetActive(!on);
}

void ToggleScaleAnimator::OnChanged(bool on) {
  ShowImage(on);
  if (!on) return;
  Node* mark = m_imageBG->node;
  if ((mark->rect->position - node->rect->position).Length() > 500) m_animationDuration = 0.3f;
  Move(mark, node->rect->position, m_animationDuration);
}

constexpr float pale = 0.2f;

void DisableSelection::OnChanged(bool on) {
  node->Get<Toggle>()->interactable = !on;
  Fade(m_canvasGroup.Get(), on ? pale : 1, 0.5f);
}

void DisableSelection::OnFrame() {
  if (node->Get<Toggle>()->on) m_canvasGroup->opacity = pale;
}

SCENE_NAMES(ButtonToggle, m_toggleButton)
SCENE_NAMES(ToggleScaleAnimator, m_activeImage, m_inActiveImage, m_imageBG, m_animationDuration)
SCENE_NAMES(DisableSelection, m_canvasGroup)
SCENE_NAMES(ActivateInputField, m_activationButton, m_inputField)
