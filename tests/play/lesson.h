// Plays lessons on either side of the screen by following their captions and the pointing glove.
#pragma once
#include "game/battle_model/model/aim_target.h"
#include "tests/play/game.h"

void FollowTheLesson(Game& game, int until = 99);  // plays up to the step `until`, or to the end
void MakeShownMove(Game& game);                    // makes the next move that the lesson shows
void DragTo(Game& game, Model::AimTarget aim);     // drags until the player aims at the target, then lifts the finger
