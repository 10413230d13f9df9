// Offers one item for pearls or shells: what it is, its price, and a button that buys it.
#pragma once
#include <functional>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"
#include "game/foundation/item_ids.h"

class SoftCurrencyBuyButton;

class PurchaseAndEquipDialog : public DynamicUISingleton<PurchaseAndEquipDialog> {
public:
  using Action = std::function<void()>;

  // Words as they are shown. `purchaseDoneAction` runs once it is paid: unlock the item, then Close(). Nothing is sold
  // for a price of 0.
  static PurchaseAndEquipDialog* Show(const std::string& msg, const std::string& title, Currency currency, int price,
                                      Action purchaseDoneAction);
  static PurchaseAndEquipDialog* Show(const std::string& msg, Currency currency, int price, Action purchaseDoneAction);
  void ShowGoods(Picture* picture);  // beside the words

private:
  Ref<Label> message, mtitle;
  Ref<SoftCurrencyBuyButton> buyButton;
  Ref<Image> goods;

  SCENE_COMPONENT(PurchaseAndEquipDialog, DynamicUISingleton<PurchaseAndEquipDialog>)
};
