// Access to the catalogues of music and stages, which are loaded once.
#pragma once
#include "game/foundation/music_info.h"
#include "game/foundation/stage_info.h"

class GameInfo {
public:
  static constexpr int CPU_BATTLE_LEVEL_COUNT = 12, PUZZLE_LEVEL_COUNT = 11;
  static MusicInfo& music();
  static StageInfo& stage();
};
