// The pictures of the bubble set that the player has chosen. Both sides show it.
#pragma once
namespace Model {
enum class BubbleTypes;
}

class Picture;

class BattlePictures {
public:
  static Picture* Bubble(Model::BubbleTypes type);  // null for NA
};
