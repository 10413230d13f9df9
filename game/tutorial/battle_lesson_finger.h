// The pointing glove in the lesson for the standard battle; the classic battle's lessons have their own.
#pragma once
#include "game/tutorial/lesson_finger.h"

class BattleLessonFinger : public LessonFinger {
protected:
  bool IsPlayersTurn() const override;
  int Remaining() const override;
  void PlayNextMove() override;
  // Called when the player has tried for a long time without success. Ends this part of the lesson, without praise, so
  // that the next one can begin.
  void Rescue() override;
  void Show(const Control_Input& control) override;

  SCENE_COMPONENT(BattleLessonFinger, LessonFinger)
};
