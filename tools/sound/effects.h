// Short sounds from recipes, content/sound/effects.txt and voices.txt. Each gives one or more files of one channel.
#pragma once
#include <functional>

#include "tools/sound/audio.h"

struct SoundRecipe {
  std::string name;   // "pop-3", "voices/princess-win"
  std::string text;   // all that decides how it sounds
  std::string rules;  // how the game plays it, for the file's comment
  std::function<Sound()> render;
};
std::vector<SoundRecipe> ReadRecipes(const std::string& path);  // an error names file and line
