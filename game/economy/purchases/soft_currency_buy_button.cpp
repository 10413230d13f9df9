#include "game/economy/purchases/soft_currency_buy_button.h"

#include "engine/core/write_number.h"
#include "engine/graphics/effects/particles.h"
#include "game/economy/currency/currency_collection.h"
#include "game/economy/currency/express_purchase_currency_canvas.h"
#include "game/economy/purchases/in_app_purchase.h"
#include "game/economy/purchases/purchase_handler.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/dialog_panel.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/purse.h"

void SoftCurrencyBuyButton::Setup(const std::string& name, int cost, Currency payWith, Action purchaseDoneAction,
                                  const std::string& customTitle, const std::string& customMessage) {
  itemName = name, price = cost, currency = payWith;
  onPurchaseDoneAction = std::move(purchaseDoneAction);
  title = customTitle, message = customMessage;
  buyButton->click.AddOnce(this, &SoftCurrencyBuyButton::OnPurchaseClick);
  std::string digits = WithCommas(price);
  if (priceText) priceText->text = std::string(4 - std::min<size_t>(digits.size(), 4), ' ') + digits;
  if (priceTextMesh) priceTextMesh->text = digits;
  if (icon) icon->picture = CurrencyCollection::Get(currency).icon;
}

void SoftCurrencyBuyButton::SetCustomCanBuyCheck(CustomCanBuyFunc check, Action onFail) {
  customBuyCheck = std::move(check);
  onCustomBuyCheckFailAction = std::move(onFail);
}

bool SoftCurrencyBuyButton::PassesCustomCheck() {
  if (!customBuyCheck || customBuyCheck()) return true;
  if (onCustomBuyCheckFailAction) onCustomBuyCheckFailAction();
  return false;
}

void SoftCurrencyBuyButton::OnPurchaseClick() {
  GameAudio::PlayButtonSound();
  if (!PassesCustomCheck()) return;
  if (!CanPay(currency, price)) OfferMissingCurrency(currency, price, itemPicture.Get(), itemPictureSize);
  else if (confirmPurchase) ShowConfirmation();
  else OnPurchase();
}

void OfferMissingCurrency(Currency currency, int price, Picture* itemPicture, float size) {
  auto format = [word = CurrencyCollection::GetDisplayName(currency)](const char* key) {
    return LanguageManager::GetTextFormat(key, {word});
  };
  const std::string missing = LanguageManager::GetTextFormat("LK.Buy.ToGo", {WithCommas(price - Balance(currency))});
  DialogManager::ShowConfirmDialog(
      format("LK.Buy.InsufficientMsg1"), format("LK.Buy.InsufficientMsg2") + "<br>" + missing,
      format("LK.Buy.InsufficientMsg3"), "LK.MenuTitle.Ads.Error.Close",
      [currency] {
        GameAudio::PlayButtonSound();
        ExpressPurchaseCurrencyCanvas::Show(currency);
      },
      GameAudio::PlayButtonSound)
      ->ShowItemPicture(itemPicture, size);
}

void PlayPurchaseEffect(const Image* price) {
  constexpr int overDialogs = 3001;
  if (price) PlayEffect("Reward", price->node->WorldPosition(), overDialogs)->realTime = true;
}

void SoftCurrencyBuyButton::ShowConfirmation() {
  auto name = itemName.empty() ? LanguageManager::GetText("LK.BuyButton.MsgThisItem") : itemName;
  auto question = LanguageManager::GetTextFormat(
      "LK.BuyButton.Msg", {name, "<br>", WithCommas(price), CurrencyCollection::GetDisplayName(currency)});
  DialogManager::ShowConfirmDialog(title.empty() ? "LK.Customikzation.PurchaseConfirm1" : title,
                                   message.empty() ? question : message, "LK.Buy", "LK.MenuTitle.Logout.Cancel",
                                   IfHere(&SoftCurrencyBuyButton::OnPurchase), GameAudio::PlayButtonSound)
      ->ShowItemPicture(itemPicture.Get(), itemPictureSize)
      ->ShowPrice(CurrencyCollection::Get(currency).icon.Get(), WithCommas(price));
}

void SoftCurrencyBuyButton::OnPurchase() {
  if (!PassesCustomCheck()) return;  // the item may have been bought while the dialog was open
  // The player may have spent the currency while the dialog was open.
  if (!Buy(currency, price, [this] { GrantItem(); }))
    return OfferMissingCurrency(currency, price, itemPicture.Get(), itemPictureSize);
  GameAudio::PlayPurchaseSound();
  PlayPurchaseEffect(icon.Get());
  for (auto& object : enabledOnSuccess)
    if (object) object->SetActive(true);
  for (auto& object : disabledOnSuccess)
    if (object) object->SetActive(false);
}

void SoftCurrencyBuyButton::GrantItem() {
  PurchaseHandler::CountPurchase();
  if (auto action = onPurchaseDoneAction) action();
}

void PearlBuyButton::Setup(const std::string& name, IAPItemIds product, int price, Currency currency,
                           std::function<bool()> owned, Action grant) {
  item = product;
  SoftCurrencyBuyButton::Setup(name, price, currency, std::move(grant));
  SetCustomCanBuyCheck([owned = std::move(owned)] { return !owned(); });
}

void PearlBuyButton::GrantItem() {
  if (item == IAPItemIds::UNKNOWN) SoftCurrencyBuyButton::GrantItem();
  else PurchaseHandler::OnPurchaseComplete(item, false, {});
  InAppPurchase::OnPurchaseSuccess->RaiseEach(item);
}

SCENE_NAMES(SoftCurrencyBuyButton, buyButton, priceText, priceTextMesh, icon, confirmPurchase, enabledOnSuccess,
            disabledOnSuccess)
SCENE_NAMES(PearlBuyButton)
