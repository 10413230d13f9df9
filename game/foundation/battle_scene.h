// Which scene a battle loads: the standard battle, or the classic one if the player has chosen it.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"

const char* BattleScene();  // name of the scene to load; online matches always use the standard battle
bool IsClassicBattleChosen();
void ChooseClassicBattle(bool classic);  // saved on the device
inline Global<Event<>> OnBattleChosen;
