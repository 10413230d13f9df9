// Shows the player's balance of one currency. Touching it offers to get more.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "game/foundation/item_ids.h"

void PulseNumber(Node* count);  // animates a number that has just changed

class CurrencyButton : public Component {
public:
  Currency currencyType = Currency::PEARL;

  void UpdateCountText();

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

private:
  void AnimateToBalance();  // counts to the new balance; if it has grown, coins fly in first
  void ShowAmount(int amount);

  int balance = 0, shownAmount = 0;
  bool changed = false;  // true: the new balance will be shown as soon as no panel covers the button
  Tween countAnimation;  // runs until the number shows the balance

  SCENE_COMPONENT(CurrencyButton, Component)
};
