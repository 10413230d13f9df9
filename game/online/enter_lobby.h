// Functions that open the online lobby.
#pragma once

void EnterOnlineLobby(bool toFindMatch = false);  // from a menu; `toFindMatch`: opens the page for ranked matches
void BackToLobby(bool looksForMatch);             // from a match, which ends for both players
