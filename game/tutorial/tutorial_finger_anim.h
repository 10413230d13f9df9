// The glove of a lesson: shows what to do, comes back when the player hesitates, and in the end does it for them.
#pragma once
#include "game/tutorial/finger_hint.h"

class TutorialFingerAnim : public FingerHint {
public:
  float hesitates = 6, givesUp = 25;  // seconds in which a player whose turn it is does nothing

  void OnFrame() override;

protected:
  bool Wanted() const override;
  void Show(const Control_Input& control) override;
  void LetGo() override;

private:
  float idle = 0;

  SCENE_COMPONENT(TutorialFingerAnim, FingerHint)
};
