// What this start of the game was asked for, by the words behind the program's name.
#pragma once
#include <span>
#include <string>

#include "engine/app/app.h"
#include "engine/core/global.h"
#include "game/foundation/language_data.h"

struct Launch {
  AppSettings app;
  std::string scene = "Init";  // to begin with
  std::string player;          // signed in under this name from the start
  std::string profile;         // folder of a player of its own; empty: the usual one
  std::string server;          // another computer's; empty: the game runs one inside itself
  std::string language;        // empty: the player's choice, or the system's
  std::string link;            // that the game was opened with
  float seed = -1;             // of all chance; negative: another one each time
};
extern Global<Launch> launch;

SystemLanguage FirstLanguage();  // until the player is known

// Reads the words; empty, or what to tell the player in place of starting: the help text.
std::string ReadLaunch(std::span<const char* const> words);
