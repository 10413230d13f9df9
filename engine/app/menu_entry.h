// The game in the menu of the computer. Links of its own kind, "vorlank://...", open it from pages and mails.
#pragma once
#include <string>

struct MenuEntry {
  std::string name, icon, program;  // the last two are files
  std::string scheme;               // of its links
};
void EnterMenu(const MenuEntry& entry);  // says so in the log when the system won't
