// The ways into the online lobby.
#pragma once

void EnterOnlineLobby();               // from a menu
void BackToLobby(bool looksForMatch);  // from a match; parts both players before it opens anew
