// Single settings of the player, for those who need no more of them.
#pragma once
#include "game/player_data/stored.h"

using ChosenNumber = DataStructs::Dictionalizer::Stored<int>;

ChosenNumber& SelectedBackgroundImage();
ChosenNumber& SelectedMusicTrack();
ChosenNumber& SelectedBattleEnhancer();
DataStructs::Dictionalizer::Stored<float>& ControllerSensitivity();
int FlipNegateX();  // mirrors the player's side: 1 when they stand on the left
