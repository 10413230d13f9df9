// A side's score on screen. Pop-ups bring the points, and the shown number counts up to their total.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "game/battle_model/model/player_message.h"

class View_SideScore {
public:
  Ref<Label> ScoreText, ScoreMultiplier;      // set in the scene: the score, and "+20%" after a combo
  int ScoreCalculated = 0, ScoreDisplay = 0;  // the total of all pop-ups, and the number shown now

  Vec2 PositionForPoints(Vec2 place);                        // stacks the pop-ups of one chain
  float DelayBeforeFlight();                                 // lets pop-ups fly to the score one by one
  void AddScore(int points, Model::HitComboType comboType);  // called when a pop-up arrives
  void SetScoreMultiplierText(Model::HitComboType comboType);
  void SetFinalScore(int total);  // at the end of a match; `total` includes pop-ups that are still flying

protected:
  void ReopenScore() { isScoreFinal = false; }  // for the next match
  void SyncScore(int digits);                   // call each frame; `digits` is the minimum number of digits

private:
  float ScoreMultiplierTimeElapsed = 0;
  bool isScoreFinal = false;
  Tween scoreBump;
  Vec2 lastPointsPosition;
  Vec2 nextPointsOffset;  // from one pop-up of a chain to the next
  double lastPointsTime = -1, nextFlight = 0;
};
