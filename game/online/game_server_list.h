// Fetches the list of game servers that GameServerManager holds.
#pragma once
#include <functional>

// `onDone` only when the list is there; else a dialog tells the player, and `onFail` may go another way.
void FetchGameServerIP(std::function<void()> onDone, bool showLoadingWhenProc, std::function<void()> onFail = {});
