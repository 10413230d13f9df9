// Pictures that depend on what a player chose to play with.
#pragma once
#include "game/battle_model/model/bubble_types.h"

class Picture;

class BattlePictures {
public:
  static Picture* Bubble(Model::BubbleTypes type);  // of the local player's set, on both sides; null for NA
  static Picture* Switcher(int attackLevel);        // 1 to 4
};
