// Says whose card, picture or points are meant: the local player's or the opponent's.
#pragma once
#include "engine/core/names.h"

enum class PlayerType { Player = 0, Opponent = 1, NA = 2 };
SCENE_ENUM(PlayerType, Player, Opponent, NA)
