// Tests the list of products, and that each purchase is granted exactly once.
#include <gmock/gmock.h>

#include "engine/core/testing.h"
#include "engine/scene/template.h"
#include "engine/ui/label.h"
#include "game/economy/purchases/iap_character_promo_gift.h"
#include "game/economy/purchases/iap_item_info.h"
#include "game/economy/purchases/in_app_purchase.h"
#include "game/economy/purchases/purchase_handler.h"
#include "game/economy/purchases/shop_buy_button.h"
#include "game/economy/purchases/vip_products.h"
#include "game/network/nf_server_time.h"
#include "game/player_data/items.h"
#include "game/player_data/purse.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"
#include "services/store/local_store.h"

using enum IAPItemIds;

TEST(Products, ProductsHaveTheKeysRegisteredInTheAppStores) {
  EXPECT_EQ(IapItemInfo::allIAPItems().size(), 82u);
  for (auto [id, key, iosKey] : {std::tuple(VL_BGM_DARK_TIDE, "vl_bgm_dark_tide", "VL_BGM_Dark_Tide"),
                                 {VL_BGM_LOST_IN_TRANSLATION, "bgm_lost_in_translation", "VL_BGM_Lost_in_Translation"},
                                 {VL_CURRENCY_1500, "vl_currency_1500", "VL_currency_1500"},
                                 {VL_SHELL_PACK_20, "vl_shells_20", "VL_shells_20"},
                                 {VL_CHARACTER_IKA_COMMANDO, "vl_character_ika_commando", "VL_Character_Ika_Commando"},
                                 {VL_CHARACTER_TAKO_QV, "vl_character_tako_qv", "VL_Character_Tako_Qv_c"},
                                 {VL_CHARACTER_IRON_SHARK, "vl_character_iron_shark", "VL_Character_Iron_Shark"},
                                 {VL_NO_ADS, "vl_no_ads", "VL_No_Ads"},
                                 {VIP_2_TO_4, "vip_ii_to_vip_iv_upgrade", "VIP_II_to_VIP_IV_upgrade"},
                                 {VL_BGM_TAKO_WIMBO_THEME, "", ""}}) {
    EXPECT_EQ(IapItemInfo::GetPlatformId(id), key);
    EXPECT_EQ(IapItemInfo::GetIOSKey(id), iosKey);
    EXPECT_EQ(IapItemInfo::GetIAPItemIdsFromString(key), *key ? id : UNKNOWN);
  }
  EXPECT_EQ(int(VL_CHARACTER_IKA_ARTIST), 166);
  EXPECT_EQ(IapItemInfo::GetPlatformIdFromNumberbasedKey(36), "vl_infinite_gameplay");
  EXPECT_EQ(IapItemInfo::GetPlatformIdFromNumberbasedKey(37), "");
  EXPECT_EQ(IapItemInfo::GetPlatformIdFromNumberbasedKey(-1), "vl_bgm_sensational_enigma");
}

static void Buy(IAPItemIds id, bool restored = false) {
  PurchaseHandler::OnPurchaseComplete(IapItemInfo::GetPlatformId(id), restored, {});
}

TEST(Purchases, PurchaseGrantsAllItsItemsButRestoringGrantsOnlyPermanentOnes) {
  auto& items = UserDataDictionary::Items();
  auto& count = UserDataDictionary::Stats().ItemsBougth;
  Buy(VL_CURRENCY_75000, true);
  EXPECT_EQ(items.Pearls, 1000);
  Buy(VL_CURRENCY_75000);
  EXPECT_EQ(items.Pearls, 76000);
  EXPECT_EQ(count, 1);
  Buy(VL_STARTER_BUNDLE, true);
  EXPECT_TRUE(items.NoAds && items.StarterBundle);
  EXPECT_EQ(items.IronBall, 0);
  Buy(VL_STARTER_BUNDLE);
  EXPECT_EQ(items.IronBall, 3);
  EXPECT_FALSE(items.IsCharacterLocked(CharacterNameID::TAKO_WRESTLER));
  Buy(VL_CHARACTER_IRON_SHARK, true);
  EXPECT_TRUE(items.IsCharacterLocked(CharacterNameID::IRON_SHARK));
  Buy(VL_CHARACTER_IRON_SHARK);
  EXPECT_FALSE(items.IsCharacterLocked(CharacterNameID::IRON_SHARK));
  Buy(VL_BGM_CRYPTIC_PEARLS, true);
  EXPECT_TRUE(items.IsMusicUnlocked(MusicIds::CRYPTIC_PEARLS));
  EXPECT_EQ(count, 3);
  ExpectError("Cannot find character data");
  for (IAPItemIds nothing : {VL_PVP_NO_ADS, UNKNOWN}) Buy(nothing);
  EXPECT_EQ(count, 3);
  EXPECT_FALSE(PurchaseHandler::IsGrantable(VL_PVP_NO_ADS)) << "a product that grants nothing must not be sold";
}

TEST(Purchases, PaidMembershipStartsOnceTheServerTimeIsKnown) {
  NFServerTime::CleanServerTime();
  Buy(VIP_2);
  RunFrames(3);
  EXPECT_EQ(UserDataDictionary::Items().VipLevel, 0);
  EXPECT_TRUE(PurchaseHandler::IsPending(VIP_2));
  auto card = Instantiate("Shop/ProductButton");
  card->Get<ShopBuyButton>()->SetItem(VIP_2);
  EXPECT_EQ(card->Find("Face/Label")->Get<Label>()->text, "LK.Shop.Yours");
  PurchaseHandler::GrantPending();  // the game calls this after a restart
  RunFrames(3);
  NFServerTime::SetFromServerTimeString("01.03.2030 - 10:00:00");
  EXPECT_EQ(UserDataDictionary::Items().VipLevel, 2);
  EXPECT_EQ(VIPProducts::VipDaysLeft(), 30);
  EXPECT_FALSE(PurchaseHandler::IsPending(VIP_2));
}

TEST(Purchases, VipUpgradeKeepsTheDaysLeftAndCostsTheFullPriceNearTheirEnd) {
  NFServerTime::SetFromServerTimeString("01.03.2030 - 10:00:00");
  Buy(VIP_2);
  RunFrames(3);
  NFServerTime::SetFromServerTimeString("02.03.2030 - 10:00:00");
  EXPECT_EQ(VIPProducts::GetIAPItemIdByVIPLevel(3), VIP_2_TO_3);
  Buy(VIP_2_TO_3);
  RunFrames(3);
  EXPECT_EQ(UserDataDictionary::Items().VipLevel, 3);
  EXPECT_EQ(VIPProducts::VipDaysLeft(), 31) << "29 days left and 3 bonus days, less the time since the purchase";
  NFServerTime::SetFromServerTimeString("30.03.2030 - 10:00:00");
  EXPECT_EQ(VIPProducts::GetIAPItemIdByVIPLevel(4), VIP_4) << "near its end, memberships are sold at full price";
  EXPECT_EQ(VIPProducts::GetVipUpgradeBonusDays(4), VIPProducts::VipDaysLeft());
}

TEST(Purchases, MembershipBelowTheCurrentLevelIsNotSoldAndIsRefundedIfPaid) {
  NFServerTime::CleanServerTime();
  Buy(VIP_3);
  Buy(VIP_1);
  RunFrames(3);
  const int shells = Shells();
  NFServerTime::SetFromServerTimeString("01.03.2030 - 10:00:00");
  EXPECT_EQ(UserDataDictionary::Items().VipLevel, 3);
  EXPECT_GT(Shells(), shells) << "VIP_1 is refunded, since VIP_3 is active";
  EXPECT_FALSE(PurchaseHandler::IsPending(VIP_1));
  NFServerTime::CleanServerTime();
  EXPECT_FALSE(InAppPurchase::CanBuy(VIP_2));
  EXPECT_TRUE(InAppPurchase::CanBuy(VIP_4));
}

namespace {
// Gives all purchases the same receipt, as if it reported one purchase again and again.
class PhoneStore : public Store {
public:
  void Open(std::vector<Product> products, Customer who) override { customer = who; }
  Price PriceOf(const std::string& key) const override { return {"4.99 €", ""}; }
  void Buy(const std::string& key) override { customer.paid({key, "receipt-1"}); }
  void Restore(std::function<void(const std::vector<std::string>&)>) override {}
  void Finish(const Purchase& purchase) override { finished++; }
  Customer customer;
  int finished = 0;
};
}  // namespace

TEST(Purchases, PurchaseThatTheStoreReportsTwiceIsGrantedOnce) {
  auto owned = std::make_unique<PhoneStore>();
  PhoneStore& store = *owned;
  InAppPurchase::Use(std::move(owned));
  InAppPurchase::Buy(VL_CURRENCY_1500);
  store.Buy("vl_currency_1500");
  EXPECT_EQ(Pearls(), 2500);
  EXPECT_EQ(store.finished, 2);
}

TEST(LocalStore, LocalStoreChargesForPurchasesAndRestoresThemPerAccount) {
  bool willing = true;
  int refused = 0;
  std::string account = "coral";
  LocalStore store({{"vl_currency_1500", {"SHELL", 30}}, {"vl_no_ads", {"SHELL", 50}}},
                   {.ask = [&](auto&, auto&, auto answer) { answer(willing); },
                    .pay = [](auto& cost, auto& handOver) { return ::Buy(Currency::SHELL, cost.amount, handOver); },
                    .account = [&] { return account; }});
  store.Open({{"vl_currency_1500", ProductType::Consumable}, {"vl_no_ads", ProductType::NonConsumable}},
             {.paid =
                  [&](auto& purchase) {
                    ::Buy(IapItemInfo::GetIAPItemIdsFromString(purchase.key), purchase.restored);
                    store.Finish(purchase);
                  },
              .refused = [&](auto&, auto&) { refused++; }});
  auto& items = UserDataDictionary::Items();
  store.Buy("vl_currency_1500");
  EXPECT_EQ(items.Shells, 50);
  EXPECT_EQ(items.Pearls, 2500);
  willing = false;
  store.Buy("vl_currency_1500");
  willing = store.refuses = true;
  store.Buy("vl_currency_1500");
  store.refuses = false;
  store.Buy("vl_something");
  EXPECT_EQ(refused, 3);
  EXPECT_EQ(items.Shells, 50);
  store.Buy("vl_no_ads");
  EXPECT_EQ(items.Shells, 0);
  store.Buy("vl_currency_1500");
  EXPECT_EQ(refused, 4) << "must refuse a purchase that the player's shells don't cover";
  items.NoAds = false;
  account = "reef";
  std::vector<std::string> restored;
  auto report = [&](auto& keys) { restored = keys; };
  store.Restore(report);
  EXPECT_FALSE(items.NoAds) << "must not restore what another account has bought";
  EXPECT_TRUE(restored.empty());
  account = "coral";
  store.Restore(report);
  EXPECT_TRUE(items.NoAds);
  EXPECT_EQ(restored.size(), 1u);
  EXPECT_EQ(items.Pearls, 2500);
}

TEST(Purchases, BuyingAPromotedFighterAlsoGivesItsPearlsAndShells) {
  auto& promo = *IAPCharacterPromoGift::promoData;
  promo.characterPromoSettings = {{"IKA_COMMANDO", 1500, 0}, {"ika_punk", 10, 10}};
  Buy(VL_CHARACTER_IKA_COMMANDO);
  Buy(VL_CHARACTER_IKA_PUNK);
  EXPECT_EQ(Pearls(), 2500);
  EXPECT_EQ(Shells(), 80);
  for (auto [number, words] : {std::pair(999, "999"), {1000, "1K"}, {1500, "1.5K"}, {10000, "10K"}})
    EXPECT_EQ(CharacterPromoGiftData::ShortNumString(number), words);
}
