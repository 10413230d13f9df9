// Sells the special bubbles of the adventure, one touch each.
#pragma once
#include "game/economy/soft_currency_buy_button.h"
#include "game/foundation/dynamic_panel.h"
#include "game/player_data/adventure_level_data.h"

class MoveAfterSeconds;

struct Unlockable {  // something to sell or to give
  eInkUnlockable unlockable = eInkUnlockable::None;
  int quantity = 1;
  int price = 0;
  Currency currency = Currency::PEARL;

  void AssignRewards() const;  // money and special bubbles; nothing else can be sold so
};
SCENE_RECORD(Unlockable, unlockable, quantity, price, currency)

class ExpressPowerBallPurchaseCanvas : public DynamicUISingleton<ExpressPowerBallPurchaseCanvas> {
public:
  Unlockable stunnerSetting, cannonSetting, eraserSetting;
  Ref<SoftCurrencyBuyButton> buyStunnerButton, buyCannonButton, buyEraserButton;
  Ref<MoveAfterSeconds> panel;  // slides in and out

  void PlayShowAnim() override;
  void PlayHideAnim() override;
  void OnStart() override;

  SCENE_COMPONENT(ExpressPowerBallPurchaseCanvas, DynamicUISingleton<ExpressPowerBallPurchaseCanvas>)
};
