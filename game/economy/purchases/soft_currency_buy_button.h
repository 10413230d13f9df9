// Buys any item for pearls or shells. Asks for confirmation, and offers more currency when the player has too little.
#pragma once
#include <functional>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/economy/purchases/iap_item_ids.h"
#include "game/foundation/item_ids.h"

// Tells the player how much of the currency is missing to pay `price`, and offers to get more.
void OfferMissingCurrency(Currency currency, int price, Picture* itemPicture = nullptr, float size = 1);
void PlayPurchaseEffect(const Image* price);  // stars fly from the price

class SoftCurrencyBuyButton : public Component {
public:
  using Action = std::function<void()>;
  using CustomCanBuyFunc = std::function<bool()>;

  // `purchaseDoneAction` must grant the item. The confirmation dialog names the item `itemName`, or "this item" if that
  // is empty. `title` and `message` replace the dialog's texts.
  void Setup(const std::string& itemName, int price, Currency currency, Action purchaseDoneAction,
             const std::string& title = "", const std::string& message = "");
  // The picture in the confirmation dialog. Pictures of fighters have wide margins and need FIGHTER_PICTURE_SIZE.
  void SetItemPicture(Picture* picture, float size = 1) { itemPicture = picture, itemPictureSize = size; }
  static constexpr float FIGHTER_PICTURE_SIZE = 1.8f;
  void SetCustomCanBuyCheck(CustomCanBuyFunc check, Action onFail = {});  // checked after a click and before payment
  void OnPurchaseClick();

protected:
  virtual void GrantItem();

private:
  bool PassesCustomCheck();
  void ShowConfirmation();
  void OnPurchase();

  Ref<Button> buyButton;
  Ref<Label> priceText, priceTextMesh;
  Ref<Image> icon;
  bool confirmPurchase = true;
  std::vector<Ref<Node>> enabledOnSuccess, disabledOnSuccess;

  Ref<Picture> itemPicture;
  float itemPictureSize = 1;
  Currency currency = Currency::PEARL;
  int price = 0;
  std::string itemName, title, message;
  Action onPurchaseDoneAction, onCustomBuyCheckFailAction;
  CustomCanBuyFunc customBuyCheck;

  SCENE_COMPONENT(SoftCurrencyBuyButton, Component)
};

// For fighters, music and stages: items that are bought once, and may also be products of the store.
class PearlBuyButton : public SoftCurrencyBuyButton {
public:
  // The item isn't sold while `owned` returns true. `grant` is needed only for items that aren't products of the store.
  void Setup(const std::string& itemName, IAPItemIds item, int price, Currency currency, std::function<bool()> owned,
             Action grant = {});

protected:
  void GrantItem() override;

private:
  IAPItemIds item{};

  SCENE_COMPONENT(PearlBuyButton, SoftCurrencyBuyButton)
};
