// The pointing glove on the classic battle's board. It also demonstrates each step before the player's turn.
#pragma once
#include "game/tutorial/lesson_finger.h"

class TutorialFingerAnim : public LessonFinger {
protected:
  bool IsPlayersTurn() const override;
  int Remaining() const override;
  void PlayNextMove() override;
  bool ShouldShow() const override;
  void Show(const Control_Input& control) override;
  void OnRelease() override;

  SCENE_COMPONENT(TutorialFingerAnim, LessonFinger)
};
