#include "game/economy/purchases/store_confirm_panel.h"

#include "engine/core/write_number.h"
#include "game/economy/currency/currency_collection.h"
#include "game/economy/purchases/iap_item_info.h"
#include "game/economy/purchases/soft_currency_buy_button.h"
#include "game/economy/purchases/vip_products.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/game_info.h"
#include "game/foundation/json_asset.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/character_data.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/profile_unlockables.h"
#include "game/player_data/purse.h"
#include "game/player_data/vip_collection.h"

using enum IAPItemIds;

struct StorePrice {
  IAPItemIds product{};
  Currency currency{};
  int price = 0;
};
SCENE_RECORD(StorePrice, product, currency, price)

class StorePrices : public Asset {
public:
  std::vector<StorePrice> prices;
};
SCENE_RECORD(StorePrices, prices)
std::unique_ptr<StorePrices> LoadAsset(const std::string& path, StorePrices*) {
  return LoadJsonAsset<StorePrices>(path);
}

std::unique_ptr<LocalStore> OpenLocalStore() {
  std::map<std::string, LocalStore::Cost> costs;
  for (auto& [product, currency, price] : Catalogue<StorePrices>("StorePrices").prices)
    costs[IapItemInfo::GetPlatformId(product)] = {NameOf(currency), price};
  LocalStore::Checkout checkout;
  checkout.ask = [](const std::string& key, const LocalStore::Cost& cost, StoreConfirmPanel::Answer answer) {
    StoreConfirmPanel::Confirm(IapItemInfo::GetIAPItemIdsFromString(key), cost, std::move(answer));
  };
  checkout.pay = [](const LocalStore::Cost& cost, const std::function<void()>& handOver) {
    return Buy(*ValueOf<Currency>(cost.coin), cost.amount, handOver);
  };
  checkout.account = FirebaseAuth::UID;
  return std::make_unique<LocalStore>(std::move(costs), std::move(checkout));
}

ProductInfo ProductInfo::Of(IAPItemIds id) {
  const std::string name = NameOf(id), amount = name.substr(name.rfind('_') + 1);
  auto packInfo = [&](const char* coin, IAPItemIds smallest) {  // the pictures are numbered by the size of the pack
    const int size = int(id) - int(smallest) + 2;  // picture 1 shows a single coin, picture 2 the smallest pack
    return ProductInfo{
        WithCommas(std::stoi(amount)) + " " + LanguageManager::GetText(std::string("LK.rewards.") + coin + "s"),
        Ref(Get<Picture>(std::string("Heaps/") + coin + std::to_string(size)))};
  };
  if (name.starts_with("VL_CURRENCY")) return packInfo("Pearl", VL_CURRENCY_1500);
  if (name.starts_with("VL_SHELLS")) return packInfo("Shell", VL_SHELLS_10);
  if (name.starts_with("VL_SHELL_PACK")) return packInfo("Shell", VL_SHELL_PACK_20);
  if (int level = VIPProducts::GetVipLevelFromIAPIds(id))
    return {VIPProducts::GetTitleString(level), Ref(VIPCollection::GetMedalSpriteFromLevel(level))};
  if (id == VL_STARTER_BUNDLE)
    return {LanguageManager::GetText("LK.VIP.TITLE.BUNDLE"), Ref(Get<Picture>("Icons/Gift"))};
  if (auto track = GameInfo::music().GetItemDataById(GameInfo::music().GetUniqueIdFromIapItemId(int(id))))
    return {track->title(), Ref(Get<Picture>("Icons/Music"))};
  auto fighter = name.starts_with("VL_CHARACTER")
                     ? CharacterDataManager::Find([id](auto& one) { return one.iapId == int(id); })
                     : nullptr;
  if (fighter) return {fighter->localizedText().name(), Ref(FaceOf(fighter->characterId))};
  return {LanguageManager::GetText("LK.Shop.NoAds"), Ref(Get<Picture>("Icons/NoFilm"))};
}

void StoreConfirmPanel::Confirm(IAPItemIds id, const LocalStore::Cost& cost, Answer answer) {
  const Currency currency = *ValueOf<Currency>(cost.coin);
  if (!CanPay(currency, cost.amount)) {
    answer(false);
    return OfferMissingCurrency(currency, cost.amount, ProductInfo::Of(id).picture.Get());
  }
  auto panel = instance();
  const ProductInfo what = ProductInfo::Of(id);
  panel->product->text = what.name;
  const bool membership = VIPProducts::GetVipLevelFromIAPIds(id);
  panel->duration->node->SetActive(membership);
  if (membership) panel->duration->text = VIPProducts::GetDurationText(id);
  panel->itemPicture->picture = what.picture;
  panel->price->text = WithCommas(cost.amount);
  panel->coin->picture = CurrencyCollection::Get(currency).icon;
  panel->note->text = "LK.Shop.Till.Note";
  panel->answer = std::move(answer);
  Show();
}

void StoreConfirmPanel::OnBuy() { Start(&StoreConfirmPanel::Pay); }

Routine StoreConfirmPanel::Pay() {
  buyButton->interactable = false;
  progress->SetActive(true);
  co_await RealSeconds(seconds);
  progress->SetActive(false);
  buyButton->interactable = true;
  if (answer(true)) {
    GameAudio::sound().PlayOneShot(paidSound.Get());
    Leave();
    answer = nullptr;
  } else {
    note->text = "LK.Shop.Till.Refused";
    buyButton->node->InChildren<Label>()->text = "LK.Shop.Till.Again";
  }
}

void StoreConfirmPanel::Close() {
  if (auto reply = std::exchange(answer, nullptr)) reply(false);
  StopAll();
  DynamicPanel::Close();
}

SCENE_NAMES(StoreConfirmPanel, product, duration, price, note, itemPicture, coin, buyButton, progress, paidSound,
            seconds, OnBuy)
