#include "game/economy/purchases/shop_buy_button.h"

#include "engine/core/write_number.h"
#include "game/economy/currency/currency_button.h"
#include "game/economy/currency/currency_collection.h"
#include "game/economy/purchases/in_app_purchase.h"
#include "game/economy/purchases/purchase_handler.h"
#include "game/economy/purchases/soft_currency_buy_button.h"
#include "game/foundation/game_audio.h"
#include "game/player_data/purse.h"
#include "game/player_data/user_data_dictionary.h"

static void Show(const std::vector<Ref<Node>>& objects, bool on) {
  for (auto& object : objects)
    if (object) object->SetActive(on);
}

void ShopBuyButton::SetItem(IAPItemIds id) {
  itemId = id;
  enableIAPCallback = true;
  ResetButton();
}

void ShopBuyButton::Refresh() {
  const Store::Price price = InAppPurchase::PriceOf(itemId);
  const bool pending = PurchaseHandler::IsPending(itemId);  // a VIP membership that is paid for, but hasn't begun
  if (autoSetupPrice) ShowPrice(price, pending);
  if (enableIAPCallback) {
    InAppPurchase::OnPurchaseSuccess->AddOnce(this, &ShopBuyButton::OnPurchaseDone);
    InAppPurchase::OnPurchaseFail->AddOnce(this, &ShopBuyButton::OnPurchaseNotDone);
  }
  auto button = node->Get<Button>();
  if (!button) return;
  button->interactable = pending || (!price.text.empty() && !PurchaseHandler::IsOwned(itemId));
  if (autoAddButtonEvent) button->click.AddOnce(this, &ShopBuyButton::OnClickBuy);
}

void ShopBuyButton::ShowPrice(const Store::Price& price, bool pending) {
  if (Label* label = priceText ? priceText.Get() : node->InChildren<Label>())
    label->text = pending ? "LK.Shop.Yours" : price.text;
  if (!icon) return;
  const auto coin = ValueOf<Currency>(price.coin);  // empty when the store takes real money
  icon->node->SetActive(coin.has_value());
  if (coin) icon->picture = CurrencyCollection::Get(*coin).icon;
}

void ShopBuyButton::OnEnable() {
  Refresh();
  Listen(*UserDataDictionary::OnOwnedChanged, &ShopBuyButton::Refresh);
}

void ShopBuyButton::OnDisable() {
  InAppPurchase::OnPurchaseSuccess->Remove(this, &ShopBuyButton::OnPurchaseDone);
  InAppPurchase::OnPurchaseFail->Remove(this, &ShopBuyButton::OnPurchaseNotDone);
  if (auto button = node->Get<Button>()) button->click.Remove(this, &ShopBuyButton::OnClickBuy);
}

void ShopBuyButton::ResetButton() {
  OnDisable();
  Refresh();
}

void ShopBuyButton::OnClickBuy() {
  OnBeforeClickBuy();
  GameAudio::PlayButtonSound();
  InAppPurchase::Buy(itemId);
}

void ShopBuyButton::OnPurchaseDone(IAPItemIds id) {
  if (id != itemId) return;
  PlayPurchaseEffect(icon.Get());
  Show(disabledOnSuccess, false);
  Show(enabledOnSuccess, true);
  OnPurchaseSuccess(id);
  OnPurcahseSuccessEvent.Raise();
  if (disableObjectOnSuccess) node->SetActive(false);
}

void ShopBuyButton::OnPurchaseNotDone(IAPItemIds id, const std::string& reason) {
  if (id != itemId || id == IAPItemIds::UNKNOWN) return;
  Show(disabledOnFail, false);
  Show(enabledOnFail, true);
  OnPruchaseFail(id, reason);
}

void ExpressPearlBuyButton::OnPurchaseSuccess(IAPItemIds) {
  if (pearlText) pearlText->text = WithCommas(Pearls());
}

SCENE_NAMES(ShopBuyButton, itemId, OnPurcahseSuccessEvent, autoAddButtonEvent, autoSetupPrice, enableIAPCallback,
            disableObjectOnSuccess, enabledOnSuccess, disabledOnSuccess, enabledOnFail, disabledOnFail, priceText, icon,
            OnClickBuy)
SCENE_NAMES(ExpressPearlBuyButton, pearlText)
SCENE_NAMES(ExpressCharacterBuyButton)
