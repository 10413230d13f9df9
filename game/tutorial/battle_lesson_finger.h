// The pointing glove in the lesson for the standard battle; the classic battle's lessons have their own.
#pragma once
#include "game/tutorial/lesson_finger.h"

class BattleLessonFinger : public LessonFinger {
protected:
  bool IsPlayersTurn() const override;
  int Remaining() const override;
  void PlayNextMove() override;
  // Ends the part, without praise. The glove makes the next move only for players who pause: one who keeps shooting
  // without success would never finish the part.
  void Rescue() override;
  void Show(const Control_Input& control) override;

  SCENE_COMPONENT(BattleLessonFinger, LessonFinger)
};
