// The button that switches a fighter's loaded and spare bubble, with both bubbles on it.
#pragma once
#include "engine/ui/image.h"

namespace Model {
enum class BubbleTypes;
class Model_Player;
}  // namespace Model

class View_SideSwitcher {
public:
  Ref<Image> Switcher, ActiveBubble, InActiveBubble;  // set in the scene: the button, the loaded and the spare bubble

protected:
  void ShowSwitcherPicture(const Model::Model_Player& player);
  void SyncSwitcher(const Model::Model_Player& player);  // call each frame

private:
  void SwitcherSpecialBubbleAnimation(Image& image, Model::BubbleTypes type);

  bool switcherMeasured = false;  // the positions and scales below are known
  Vec2 ActiveBubblePosition, InActiveBubblePosition, ActiveBubbleScale, InActiveBubbleScale;
  float currentStunnerFlipValue = 0;
};
