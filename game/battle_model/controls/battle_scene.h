// The scene of the battle that the player prefers, today's or the classic one.
#pragma once

const char* BattleScene();  // for the mode that is set
bool PlaysClassic();
void ChooseBattle(bool classic);  // kept on the device
