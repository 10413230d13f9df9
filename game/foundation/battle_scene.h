// The scene of the battle that the player prefers, today's or the classic one.
#pragma once

const char* BattleScene();  // the scene for the current mode
bool PlaysClassic();
void ChooseBattle(bool classic);  // saved on the device
