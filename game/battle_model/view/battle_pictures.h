// The pictures of bubbles, as the player chose them. They hold for both sides.
#pragma once
namespace Model {
enum class BubbleTypes;
}

class Picture;

class BattlePictures {
public:
  static Picture* Bubble(Model::BubbleTypes type);  // null for NA
};
