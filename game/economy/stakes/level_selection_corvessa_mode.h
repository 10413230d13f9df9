// Selects the stake of a match for gems. All levels are unlocked from the start, so there is no progress bar.
#pragma once
#include "engine/core/component.h"

class WagerLevelCard;

class LevelSelectionCorvessaMode : public Component {
public:
  int m_levelCount = 5;

  void RefreshSelectedToggle();  // turns off the toggles of all levels that aren't selected

  void OnStart() override;
  void OnEnable() override;

private:
  void Refresh();

  Ref<WagerLevelCard> m_levelButton;  // the template for all cards
  std::vector<Ref<WagerLevelCard>> cards;

  SCENE_COMPONENT(LevelSelectionCorvessaMode, Component)
};
