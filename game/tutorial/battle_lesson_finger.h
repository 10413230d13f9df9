// The glove of the lesson in today's battle.
#pragma once
#include "game/tutorial/lesson_finger.h"

class BattleLessonFinger : public LessonFinger {
protected:
  bool Plays() const override;
  int Left() const override;
  void Help() override;
  void Rescue() override;  // goes on without praise: their own shots come too fast for help
  void Show(const Control_Input& control) override;

  SCENE_COMPONENT(BattleLessonFinger, LessonFinger)
};
