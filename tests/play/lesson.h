// A player who does only what the lesson's captions and its glove say, on whichever side they play.
#pragma once
#include "game/battle_model/model/aim_target.h"
#include "tests/play/game.h"

void FollowTheLesson(Game& game, int until = 99);  // that step, or until it is over
void DoAsShown(Game& game);                        // once
void DragTo(Game& game, Model::AimTarget aim);     // and lets go
