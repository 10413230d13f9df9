// Buys a product of the store, and shows what it costs there. It hears of its product wherever that was bought.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/economy/iap_item_ids.h"
#include "services/store/store.h"

class ShopBuyButton : public Component {
public:
  IAPItemIds itemId{};
  Event<> OnPurcahseSuccessEvent;
  bool autoAddButtonEvent = true, autoSetupPrice = true, enableIAPCallback = false;
  bool disableObjectOnSuccess = false;
  std::vector<Ref<Node>> enabledOnSuccess, disabledOnSuccess, enabledOnFail, disabledOnFail;

  void SetItem(IAPItemIds id);  // and hears of it from now on
  void Refresh();
  void ResetButton();  // after a change of the fields above
  void OnClickBuy();

  void OnEnable() override { Refresh(); }
  void OnDisable() override;

protected:
  virtual void OnPurchaseSuccess(IAPItemIds) {}
  virtual void OnPruchaseFail(IAPItemIds, const std::string&) {}
  virtual void OnBeforeClickBuy() {}

private:
  void ShowPrice(const Store::Price& price, bool owed);
  void OnPurchaseDone(IAPItemIds id);
  void OnPurchaseNotDone(IAPItemIds id, const std::string& reason);

  Ref<Label> priceText;  // none: the first one on it
  Ref<Image> icon;       // pearls or shells

  SCENE_COMPONENT(ShopBuyButton, Component)
};

class ExpressPearlBuyButton : public ShopBuyButton {  // tells how many pearls there are now
  void OnPurchaseSuccess(IAPItemIds id) override;
  Ref<Label> pearlText;

  SCENE_COMPONENT(ExpressPearlBuyButton, ShopBuyButton)
};

class ExpressCharacterBuyButton : public ShopBuyButton {  // beside a fighter that only the store has
  SCENE_COMPONENT(ExpressCharacterBuyButton, ShopBuyButton)
};
