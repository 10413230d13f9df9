// Functions that open the online lobby.
#pragma once

void EnterOnlineLobby(bool toFindMatch = false);  // call it in menus; `toFindMatch`: opens the page for ranked matches
void BackToLobby(bool looksForMatch);             // call it in matches; ends the match for both players
