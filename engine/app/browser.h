// Pages of the web, in the player's own browser.
#pragma once
#include <string>

bool OpenInBrowser(const std::string& address);  // false when it is no web address, or nothing opens it
bool OpenInApp(const std::string& link);         // another app's own kind of address, never one from outside
