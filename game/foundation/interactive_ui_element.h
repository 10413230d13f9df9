// The base of interface objects that move by one sequence: pulses, unlocking, notices.
// It finds its own picture and opacity, remembers how they rest, and puts them back whenever the sequence ends early.
#pragma once
#include "engine/core/component.h"
#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"

class InteractiveUIElement : public Component {
public:
  struct Variables {
    Ref<Node> MainPanel;                             // none: its own node
    Ref<Group> Transparency;                         // none: that of the panel, if it has one
    bool Interactable = true, BlockRaycasts = true;  // for derived classes
    bool HideOnStart = false;                        // rests invisible
    Ref<::Image> Image;                              // none: the panel's, or the first below it
    Vec2 OriginalImageAnchoredPosition, OriginalImageScale{1, 1};
    float ScaleMultiplier = 1;  // that scale pulses grow to
    bool AnimateFromStart = false, Looping = false;
    ::Ease Ease = ::Ease::Unset;  // of the whole sequence, when it loops
    Loop LoopType = Loop::Restart;
    float LoopDuration = 0;  // seconds of one pass
    Sequence MainSequence;
  };
  Variables& Options() { return m_Variables; }

  void SetupComponents();
  void InitializeSequence();  // a new one on real time; Animate adds its steps
  void ResetSequence();
  void StopAnimation();

  virtual void InitializeLocalVariables() = 0;
  virtual void ResetVisualFieldValues();
  virtual void Animate() = 0;
  virtual void Hide() = 0;

  void OnCreate() override { SetupComponents(); }
  void OnStart() override;
  void CheckSettings() override;

protected:
  Variables m_Variables;

  SCENE_COMPONENT(InteractiveUIElement, Component)
};
SCENE_RECORD(InteractiveUIElement::Variables, MainPanel, Transparency, Interactable, BlockRaycasts, HideOnStart, Image,
             ScaleMultiplier, AnimateFromStart, Looping, Ease, LoopType, LoopDuration)
