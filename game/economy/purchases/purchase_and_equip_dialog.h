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

  // `msg` and `title` are texts in the player's language, not keys. `purchaseDoneAction` runs after the payment; it has
  // to unlock the item and call Close(). A price of 0 disables the purchase.
  static PurchaseAndEquipDialog* Show(const std::string& msg, const std::string& title, Currency currency, int price,
                                      Action purchaseDoneAction);
  static PurchaseAndEquipDialog* Show(const std::string& msg, Currency currency, int price, Action purchaseDoneAction);
  void ShowItemPicture(Picture* picture);                  // shows the item beside the text
  void SetCustomCanBuyCheck(std::function<bool()> check);  // checked before paying

private:
  Ref<Label> message, mtitle;
  Ref<SoftCurrencyBuyButton> buyButton;
  Ref<Image> itemPicture;

  SCENE_COMPONENT(PurchaseAndEquipDialog, DynamicUISingleton<PurchaseAndEquipDialog>)
};
