// Where players go when a battle or a screen is over.
#pragma once

// The title screen that players belong to: signed in, not yet, or without a server.
const char* TitleScene();

void BackToLobby(bool looksForMatch);     // which parts both players before it opens anew
void FightAgain(float minimumDelay = 0);  // the same battle; the boss starts anew with his first part
