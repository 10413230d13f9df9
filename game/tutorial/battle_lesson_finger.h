// The pointing glove in the lesson for the newer battle; the classic battle's lesson has its own.
#pragma once
#include "game/tutorial/lesson_finger.h"

class BattleLessonFinger : public LessonFinger {
protected:
  bool IsPlayersTurn() const override;
  int Remaining() const override;
  void PlayNextMove() override;
  void Rescue() override;  // ends the part without praise: a player who keeps shooting can't be shown the next move
  void Show(const Control_Input& control) override;

  SCENE_COMPONENT(BattleLessonFinger, LessonFinger)
};
