// Plays a score: sampled instruments, plain waves and bubbles, mixed, brought to their loudness, looped without a seam.
#pragma once
#include "tools/sound/audio.h"
#include "tools/sound/score.h"

struct Piece {
  Sound sound;
  std::vector<std::pair<std::string, float>> parts;  // how loud each instrument is, LUFS
  std::string rules;  // what the game must know to play it, for the file's comment: "music loop 8.010 38.190"
};
Piece RenderMusic(const Score& score);
