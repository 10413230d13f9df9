// The battle's scene: the current battle or the classic one, whichever the player has chosen.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"

const char* BattleScene();  // the scene for the current mode
bool IsClassicBattleChosen();
void ChooseClassicBattle(bool classic);  // saved on the device
inline Global<Event<>> OnBattleChosen;
