// What a match pays. The rules count points in the moment they are won; the screen only shows them on their way.
#pragma once
#include "game/battle_model/model/player_message.h"

namespace Model {

int WithCombo(int points, HitComboType combo);  // what a combo makes of a bubble's points
int PointsFor(Techniques technique);            // 0 for those that bring none
int PointsForTimeLeft(float seconds);           // of the finisher's clock

}  // namespace Model
