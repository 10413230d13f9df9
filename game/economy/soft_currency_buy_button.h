// Buys anything for pearls or shells: asks first, and leads to more of them when the player hasn't enough.
#pragma once
#include <functional>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/economy/iap_item_ids.h"
#include "game/foundation/item_ids.h"

void OfferMore(Currency currency, int price, Picture* goods = nullptr);  // to a player who hasn't enough
void BurstAt(const Image* price);                                        // stars, where something was just paid for

class SoftCurrencyBuyButton : public Component {
public:
  using Action = std::function<void()>;
  using CustomCanBuyFunc = std::function<bool()>;

  // `purchaseDoneAction` hands over what was paid for. Without a name the question says "this item"; a title and a
  // message of the caller take the place of that question.
  void Setup(const std::string& itemName, int price, Currency currency, Action purchaseDoneAction,
             const std::string& title = "", const std::string& message = "");
  void SetGoods(Picture* picture) { goods = picture; }               // for the question
  void SetCustomCanBuyCheck(CustomCanBuyFunc check, Action onFail);  // a rule of the caller's own, up to the payment
  void OnPurchaseClick();

protected:
  virtual void HandOver();  // what was paid for

private:
  bool PassesCustomCheck();
  void AskForPurchase();
  void OnPurchase();

  Ref<Button> buyButton;
  Ref<Label> priceText, priceTextMesh;
  Ref<Image> icon;
  bool confirmPurchase = true;
  std::vector<Ref<Node>> enabledOnSuccess, disabledOnSuccess;

  Ref<Picture> goods;
  Currency currency = Currency::PEARL;
  int price = 0;
  std::string itemName, title, message;
  Action onPurchaseDoneAction, onCustomBuyCheckFailAction;
  CustomCanBuyFunc customBuyCheck;

  SCENE_COMPONENT(SoftCurrencyBuyButton, Component)
};

// The same for what the store could sell as well: fighters, music, stages. All who wait for that product hear of it.
class PearlBuyButton : public SoftCurrencyBuyButton {
public:
  Event<> OnPurchaseDone;

  // `grant` hands over what has no product.
  void Setup(const std::string& itemName, IAPItemIds item, int price, Currency currency, Action grant = {});

protected:
  void HandOver() override;

private:
  IAPItemIds item{};

  SCENE_COMPONENT(PearlBuyButton, SoftCurrencyBuyButton)
};
