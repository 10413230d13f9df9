// Points on their way: they rise from where they were made and fly to their side's board, whose number they raise.
#pragma once
#include "engine/ui/label.h"
#include "game/battle_model/view/view_core.h"

class View_ScorePopUp : public Component {
public:
  Ref<Label> PopUpText;
  Color Color_Positive, Color_Negative;
  float LifeSpan = 1.5f;                   // seconds of rising
  float EndOffsetX = 15, EndOffsetY = 15;  // how far, in units of the interface
  Ref<Clip> landingSound;
  float Speed = 30;  // of the flight, in units of the world a second

  void Initialize(int score, Vec2 pos, ScoreSize size, View_Objects* playerScoreTarget, Model::HitComboType comboType);

  bool Add(int points);  // to a sum that is still counting

private:
  void ShowPoints(int points);
  void Count();
  Routine Animate(float endScale);
  Routine FlyToPlayerScore();
  void Land();

  Ref<View_Objects> Player_ScoreTarget;
  int Score = 0, shown = 0;  // a sum counts up
  float passed = 0;          // seconds of rising, since the last points came
  Model::HitComboType ComboType = Model::HitComboType::NA;

  SCENE_COMPONENT(View_ScorePopUp, Component)
};
