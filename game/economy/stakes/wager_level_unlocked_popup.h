// Announces a newly unlocked stake level, with its stake and its prize.
#pragma once
#include "engine/audio/clip.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"

class WagerLevelUnlockedPopup : public PopupCanvas<WagerLevelUnlockedPopup> {
public:
  static void Show(int unlockedLevel, int wagerCount, int prizeCount);

private:
  void Appear();

  Ref<Label> level, wager, prize;
  std::vector<Ref<Image>> coins;
  Ref<Image> heap;
  std::vector<Ref<Picture>> heaps;  // the prize of each level
  Ref<Node> blueBackground, redBackground;
  Ref<Clip> sound;

  SCENE_COMPONENT(WagerLevelUnlockedPopup, PopupCanvas<WagerLevelUnlockedPopup>)
};
