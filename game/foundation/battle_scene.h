// The scene of the battle that the player prefers, today's or the classic one.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"

const char* BattleScene();  // the scene for the current mode
bool IsClassicBattleChosen();
void ChooseClassicBattle(bool classic);  // saved on the device
inline Global<Event<>> OnBattleChosen;
