// The catalogues of music and stages, one of each for the whole run.
#pragma once
#include "game/foundation/music_info.h"
#include "game/foundation/stage_info.h"

class GameInfo {
public:
  static constexpr int CPU_BATTLE_LEVEL_COUNT = 12, PUZZLE_LEVEL_COUNT = 11;
  static MusicInfo& music();
  static StageInfo& stage();
};
