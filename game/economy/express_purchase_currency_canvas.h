// Tells a player who lacks pearls or shells how to come by more.
#pragma once
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"
#include "game/foundation/item_ids.h"

class ExpressPurchaseCurrencyCanvas : public DynamicUISingleton<ExpressPurchaseCurrencyCanvas> {
public:
  static void Show(Currency currency);

private:
  Ref<Label> message1, message2;
  Ref<Node> pearlsPanel, shellsPanel;

  SCENE_COMPONENT(ExpressPurchaseCurrencyCanvas, DynamicUISingleton<ExpressPurchaseCurrencyCanvas>)
};
