#include "game/economy/purchases/purchase_and_equip_dialog.h"

#include "game/economy/purchases/soft_currency_buy_button.h"

PurchaseAndEquipDialog* PurchaseAndEquipDialog::Show(const std::string& msg, const std::string& title,
                                                     Currency currency, int price, Action purchaseDoneAction) {
  instance()->mtitle->text = title;
  return Show(msg, currency, price, std::move(purchaseDoneAction));
}

PurchaseAndEquipDialog* PurchaseAndEquipDialog::Show(const std::string& msg, Currency currency, int price,
                                                     Action purchaseDoneAction) {
  auto dialog = instance();
  dialog->message->text = msg;
  dialog->buyButton->node->SetActive(price > 0);
  if (price > 0) dialog->buyButton->Setup("", price, currency, std::move(purchaseDoneAction));
  DialogManager::ShowCustomDialog(dialog->node, {0, 0});
  return dialog;
}

void PurchaseAndEquipDialog::ShowItemPicture(Picture* picture) {
  itemPicture->picture = picture;
  buyButton->SetItemPicture(picture);
}

void PurchaseAndEquipDialog::SetCustomCanBuyCheck(std::function<bool()> check) {
  buyButton->SetCustomCanBuyCheck(std::move(check));
}

SCENE_NAMES(PurchaseAndEquipDialog, message, mtitle, buyButton, itemPicture)
