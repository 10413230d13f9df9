// Fetches the list of game servers for GameServerManager.
#pragma once
#include <functional>

// Calls `onDone` when the list has arrived. Otherwise shows an error and calls `onFail`.
void FetchGameServerIP(std::function<void()> onDone, bool showLoadingWhenProc, std::function<void()> onFail = {});
