// Links of the game's own kind, "vorlank://...": pages and mails can open the game with them.
#pragma once
#include <string>

// From now on the system opens them with `command`. It says so in the log when it won't.
void OpenLinksWith(const std::string& scheme, const std::string& command);
