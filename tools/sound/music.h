// Renders a score to sound: plays all instruments, mixes them, sets the loudness, and makes the loop seamless.
#pragma once
#include <functional>

#include "tools/sound/audio.h"
#include "tools/sound/score.h"

struct Piece {
  Sound sound;
  std::string rules;  // settings for the game's music player, stored as the file's comment: "music loop 8.010 38.190"
};

using Listener = std::function<void(const std::string& name, const Sound& part)>;  // receives each instrument's part
Piece RenderMusic(const Score& score, const Listener& listener = {});
