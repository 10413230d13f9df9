#include "game/foundation/interactive_ui_element.h"

void InteractiveUIElement::SetupComponents() {
  auto& my = m_Variables;
  if (!my.MainPanel) my.MainPanel = node;
  if (!my.Transparency) my.Transparency = my.MainPanel->Get<Group>();
  if (!my.Image) my.Image = my.MainPanel->InChildren<::Image>(true);
  if (my.Image) {
    my.OriginalImageScale = my.Image->node->scale;
    my.OriginalImageAnchoredPosition = my.Image->node->rect->position;
  }
  ResetVisualFieldValues();
}

void InteractiveUIElement::OnStart() {
  if (!m_Variables.AnimateFromStart) return;
  InitializeSequence();
  Animate();
}

void InteractiveUIElement::InitializeSequence() {
  ResetSequence();
  auto& my = m_Variables;
  my.MainSequence = Sequence(this);
  my.MainSequence.RealTime();
  if (my.Looping) my.MainSequence.Loops(Forever, my.LoopType).Ease(my.Ease);
}

void InteractiveUIElement::ResetVisualFieldValues() {
  auto& my = m_Variables;
  my.Image->node->scale = my.OriginalImageScale;
  if (my.Transparency) my.Transparency->opacity = my.HideOnStart ? 0 : 1;
}

void InteractiveUIElement::ResetSequence() {
  if (m_Variables.Looping) m_Variables.MainSequence.Complete();
  m_Variables.MainSequence.Kill();
}

void InteractiveUIElement::StopAnimation() {
  ResetSequence();
  ResetVisualFieldValues();
}

void InteractiveUIElement::CheckSettings() {
  if (m_Variables.ScaleMultiplier <= 0) m_Variables.ScaleMultiplier = 0.1f;
}

SCENE_NAMES(InteractiveUIElement, m_Variables, StopAnimation)
