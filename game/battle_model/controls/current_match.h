// The match that is being fought, for whoever shows it, teaches it or counts it.
#pragma once
#include "game/battle_model/model/model_core.h"

Model::Model_Core* CurrentMatch();  // null without a battle in the scene
