// Sells special bubbles for the adventure.
#pragma once
#include "game/economy/purchases/soft_currency_buy_button.h"
#include "game/foundation/dynamic_panel.h"
#include "game/player_data/unlockable.h"

class MoveAfterSeconds;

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
