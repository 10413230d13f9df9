// The ways into the online lobby.
#pragma once

void EnterOnlineLobby(bool toFindMatch = false);  // from a menu; true: on the page for ranked matches
void BackToLobby(bool looksForMatch);             // from a match; parts both players before it opens anew
