// Renders effects and voices from the recipes in content/sound/effects.txt and voices.txt, to mono files.
#pragma once
#include <functional>

#include "tools/sound/audio.h"

struct SoundRecipe {
  std::string name;   // "pop-3", "voices/princess-win"
  std::string text;   // the recipe's text, which determines the sound
  std::string rules;  // settings for the game's mixer, stored as the file's comment
  std::function<Sound()> render;
};
std::vector<SoundRecipe> ReadRecipes(const std::string& path);  // throws errors with file and line
