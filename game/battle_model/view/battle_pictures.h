// The pictures of bubbles, as the player chose them. They hold for both sides.
#pragma once
#include "game/battle_model/model/bubble_types.h"

class Picture;

class BattlePictures {
public:
  static Picture* Bubble(Model::BubbleTypes type);  // null for NA
};
