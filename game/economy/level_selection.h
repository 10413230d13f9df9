// Chooses what public matches are played for: each press shows the next level that the player's wins
// have opened and his money pays.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class LevelSelection : public Component {
public:
  void Next();

  void OnEnable() override;

private:
  void Refresh();
  void CheckForNewLevelUnlocks();

  Ref<Image> currency;
  Ref<Label> m_wager, m_price;

  SCENE_COMPONENT(LevelSelection, Component)
};
