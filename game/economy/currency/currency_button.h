// Shows the player's balance of one currency. Touching it offers to get more. A payment is shown at once. Income waits
// until no panel covers the button, so that the player sees the coins fly in.
#pragma once
#include "engine/core/event.h"
#include "engine/core/global.h"
#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "game/foundation/item_ids.h"

void PulseNumber(Node* count);  // animates a number that has just changed

class CurrencyButton : public Component {
public:
  Currency currencyType = Currency::PEARL;

  // Raised when the player returns to a purchase after getting more of a currency: shows new income at once.
  static inline Global<Event<>> OnReturnToPurchase;

  void UpdateCountText();

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

private:
  void ShowChange();
  void AnimateToBalance();  // counts to the new balance; if it has grown, coins fly in first
  void ShowAmount(int amount);

  int balance = 0, shownAmount = 0;
  bool changed = false;  // true: the new balance isn't shown yet
  Tween countAnimation;  // runs until the number shows the balance

  SCENE_COMPONENT(CurrencyButton, Component)
};
