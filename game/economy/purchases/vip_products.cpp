#include "game/economy/purchases/vip_products.h"

#include "game/foundation/language_manager.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/player_data/vip_collection.h"

static IAPItemIds ProductNamed(const std::string& name) {
  return ValueOf<IAPItemIds>(name).value_or(IAPItemIds::UNKNOWN);
}

void VIPProducts::StartMembership(int level, int days) {
  UserDataDictionary::Items().PurchaseVip(level, days);
  onMembershipStarted();
}

// ---- Free days

bool VIPProducts::isInVipEndPromo() {
  return isVipActived() && VipDaysLeft() <= VIPCollection::GetPromoData().eventDaysBeforeVIPFinish;
}
bool VIPProducts::isInVipStartPromo() {
  return isVipActived() && !isInVipEndPromo() && VipDaysStart() <= VIPCollection::GetPromoData().eventDaysAfterVIPStart;
}

int VIPProducts::GetVipUpgradeBonusDays(int targetLevel) {
  auto& promo = VIPCollection::GetPromoData();
  if (!isVipActived() || CurrentLevel() >= targetLevel) return 0;
  if (isInVipEndPromo()) return VipDaysLeft() + promo.freeDaysForBeforeVIPEndPromo;
  return isInVipStartPromo() ? promo.freeDaysForAfterVIPStartPromo : promo.freeDaysForNormal;
}

bool VIPProducts::ShouldShowUpgradeBonus(int targetLevel) {
  return (isInVipEndPromo() || isInVipStartPromo()) && GetVipUpgradeBonusDays(targetLevel) > 0;
}

// ---- Products

IAPItemIds VIPProducts::GetFullPriceIapIdByVIPLevel(int level) { return ProductNamed("VIP_" + std::to_string(level)); }

IAPItemIds VIPProducts::GetIAPItemIdByVIPLevel(int level) {
  if (!ShouldShowUpgradePrice()) return GetFullPriceIapIdByVIPLevel(level);
  return ProductNamed("VIP_" + std::to_string(CurrentLevel()) + "_TO_" + std::to_string(level));
}

int VIPProducts::GetVipLevelFromIAPIds(IAPItemIds id) {
  const std::string name = NameOf(id);
  return name.starts_with("VIP_") ? name.back() - '0' : 0;
}

bool VIPProducts::IsOutranked(IAPItemIds id) {
  const int level = GetVipLevelFromIAPIds(id);
  return level && CheckIsPurchased(level + 1);
}

bool VIPProducts::IsOffered(IAPItemIds id) {
  const int level = GetVipLevelFromIAPIds(id);
  return !level || (VIPCollection::GetVipDataFromLevel(level) && !IsOutranked(id));
}

bool VIPProducts::Buy(IAPItemIds id) {
  if (IsOutranked(id)) return false;
  IsUpgrade(id) ? BuyVIPUpgrade(id) : BuyVIPFull(id);
  return true;
}

void VIPProducts::BuyVIPFull(IAPItemIds id) {
  const int level = GetVipLevelFromIAPIds(id);
  StartMembership(level, VIPCollection::GetPromoData().normalDurationInDays + GetVipUpgradeBonusDays(level));
}

void VIPProducts::BuyVIPUpgrade(IAPItemIds id) {
  const int level = GetVipLevelFromIAPIds(id);
  // If the old membership ended during the payment, the new one lasts as many days as an upgrade usually adds.
  const int days = isVipActived() ? GetVipUpgradeBonusDays(level) : VIPCollection::GetPromoData().freeDaysForNormal;
  StartMembership(level, days);
}

std::string VIPProducts::GetTitleString(int level) {
  return LanguageManager::GetText("LK.VIP.TITLE." + std::to_string(level));
}

std::string VIPProducts::GetDurationText(IAPItemIds id) {
  const int bonus = GetVipUpgradeBonusDays(GetVipLevelFromIAPIds(id));
  if (IsUpgrade(id)) return LanguageManager::GetTextFormat("LK.VIP.PROMO.UPGRADE", {GetLocalExpireDay(bonus)});
  const int days = VIPCollection::GetPromoData().normalDurationInDays + bonus;
  return LanguageManager::GetTextFormat("LK.VIP.PROMO.NOT_PURCHASED", {std::to_string(days)});
}
