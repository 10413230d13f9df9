// A player who does only what the lesson's captions and its glove say, on whichever side they play.
#pragma once
#include "tests/play/game.h"

void FollowTheLesson(Game& game);  // from its first step until it is over
void DoAsShown(Game& game);        // once
