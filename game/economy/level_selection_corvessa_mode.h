// What a match for gems is played for: all its levels in one row, and each of them can be chosen.
#pragma once
#include "engine/core/component.h"

class WagerLevelCard;

class LevelSelectionCorvessaMode : public Component {
public:
  int m_levelCount = 5;

  void RefreshSelectedToggle();  // no other one stays on

  void OnStart() override;
  void OnEnable() override;

private:
  void Refresh();

  Ref<WagerLevelCard> m_levelButton;  // the pattern of all
  std::vector<Ref<WagerLevelCard>> cards;

  SCENE_COMPONENT(LevelSelectionCorvessaMode, Component)
};
