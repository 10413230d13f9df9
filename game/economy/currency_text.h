// Shows how many pearls or shells the player has, on the purse that it stands on; a touch tells how to get more.
#pragma once
#include "engine/core/component.h"
#include "game/economy/item_ids.h"

class CurrencyText : public Component {
public:
  Currency currency = Currency::PEARL;

  void Refresh();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

  SCENE_COMPONENT(CurrencyText, Component)
};
