// Whose card, picture or points: those of the player here, or of the other one.
#pragma once
#include "engine/core/names.h"

enum class PlayerType { Player = 0, Opponent = 1, NA = 2 };
SCENE_ENUM(PlayerType, Player, Opponent, NA)
