#include "game/economy/vip.h"

#include <ctime>

#include "game/characters/character_data.h"
#include "game/economy/vip_bonus_panel.h"
#include "game/economy/vip_collection.h"
#include "game/economy/vip_promo_dialog.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/network/nf_server_time.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/player_data/game_save.h"
#include "game/player_data/items.h"
#include "game/player_data/stored_date.h"
#include "game/player_data/user_data_dictionary.h"

namespace {

constexpr const char *expiredNoticeKey = "ShouldShowVIPExpiredNotice", *presentKey = "FreeVIPForNewUser",
                     *checkerKey = "VIP_EXPIRE_CHECKER";
Global<bool> couldShowVIPFinishNotice{true};

const VIPData* ActiveLevel() {
  return VIP::isVipActived() ? VIPCollection::GetVipDataFromLevel(UserDataDictionary::Items().VipLevel) : nullptr;
}

bool Opens(const VIPData* level, CustomizationTier tier) {
  return level && level->unlockCustomizableItems && level->maxUnlockedItemTier >= tier;
}
template <class Look> bool Opens(const VIPData* level, const std::optional<Look>& look) {
  if constexpr (requires { look->type; }) return look && Opens(level, look->type);
  else return look && Opens(level, look->tier);
}
bool OpensGrid(const VIPData* level, int id) {
  return Opens(level, BattleGridCollection::instance().GetBattleGridByID(id, true));
}
bool OpensSwitcher(const VIPData* level, int id) {
  return Opens(level, SwitcherCollection::instance().GetSwitcherByID(id, true));
}
bool OpensBubbles(const VIPData* level, int id) {
  return Opens(level, BubblesCollection::instance().getBubblesByFamily(BubbleFamily(id), true));
}

int LowestLevel(auto opens) {
  for (int level = 1; level <= VIP::maxVipLevel; level++)
    if (opens(VIPCollection::GetVipDataFromLevel(level))) return level;
  return 0;
}

IAPItemIds ProductCalled(const std::string& name) { return ValueOf<IAPItemIds>(name).value_or(IAPItemIds::UNKNOWN); }

}  // namespace

// ---- How long

int VIP::CurrentLevel() { return UserDataDictionary::Items().VipLevel; }

bool VIP::isVipActived() { return NFServerTime::isServerTimeActive() && CheckIsPurchased(1); }
bool VIP::CheckIsPurchased(int targetLevel) {
  return CurrentLevel() >= targetLevel && CurrentLevel() <= maxVipLevel &&
         NFServerTime::GetUTC(DeviceTime()) < UserDataDictionary::Items().VipExpireTimeUTC();
}
bool VIP::canUpgrade() { return CurrentLevel() < maxVipLevel; }

std::chrono::seconds VIP::timeLeft() {
  if (!isVipActived()) return {};
  return std::chrono::duration_cast<std::chrono::seconds>(UserDataDictionary::Items().VipExpireTimeUTC() -
                                                          NFServerTime::GetUTC());
}
int VIP::VipDaysLeft() { return int(timeLeft() / std::chrono::hours(24)); }

int VIP::VipDaysStart() {
  if (!isVipActived()) return 0;
  return std::max(WholeDays(UserDataDictionary::Items().VipStartTimeUTC(), NFServerTime::GetUTC()), 0);
}

std::string VIP::GetLocalExpireDateString() {
  const std::time_t end = std::chrono::system_clock::to_time_t(UserDataDictionary::Items().VipExpireTimeUTC());
  std::tm date{};
  char text[32];
  if (!localtime_r(&end, &date) || !std::strftime(text, sizeof text, "%Y/%m/%d %H:%M", &date)) return "???";
  return text;
}

// ---- Days for nothing

bool VIP::isInVipEndPromo() {
  return isVipActived() && VipDaysLeft() <= VIPCollection::GetPromoData().eventDaysBeforeVIPFinish;
}
bool VIP::isInVipStartPromo() {
  return isVipActived() && !isInVipEndPromo() && VipDaysStart() <= VIPCollection::GetPromoData().eventDaysAfterVIPStart;
}

int VIP::GetVipUpgradeBonusDays(int targetLevel) {
  auto& promo = VIPCollection::GetPromoData();
  if (!isVipActived() || CurrentLevel() >= targetLevel) return 0;
  if (isInVipEndPromo()) return VipDaysLeft() + promo.freeDaysForBeforeVIPEndPromo;
  return isInVipStartPromo() ? promo.freeDaysForAfterVIPStartPromo : promo.freeDaysForNormal;
}

bool VIP::ShouldShowUpgradeBonus(int targetLevel) {
  return (isInVipEndPromo() || isInVipStartPromo()) && GetVipUpgradeBonusDays(targetLevel) > 0;
}

// ---- Products

IAPItemIds VIP::GetFullPriceIapIdByVIPLevel(int level) { return ProductCalled("VIP_" + std::to_string(level)); }

IAPItemIds VIP::GetIAPItemIdByVIPLevel(int level) {
  if (!ShouldShowUpgradePrice()) return GetFullPriceIapIdByVIPLevel(level);
  return ProductCalled("VIP_" + std::to_string(CurrentLevel()) + "_TO_" + std::to_string(level));
}

int VIP::GetVipLevelFromIAPIds(IAPItemIds id) {
  const std::string name = NameOf(id);
  return name.starts_with("VIP_") ? name.back() - '0' : 0;
}

bool VIP::IsOutranked(IAPItemIds id) {
  const int level = GetVipLevelFromIAPIds(id);
  return level && CheckIsPurchased(level + 1);
}

bool VIP::Buy(IAPItemIds id) {
  if (IsOutranked(id)) return false;
  IsUpgrade(id) ? BuyVIPUpgrade(id) : BuyVIPFull(id);
  return true;
}

void VIP::BuyVIPFull(IAPItemIds id) {
  const int level = GetVipLevelFromIAPIds(id);
  UserDataDictionary::Items().PurchaseVip(
      level, VIPCollection::GetPromoData().normalDurationInDays + GetVipUpgradeBonusDays(level));
}

void VIP::BuyVIPUpgrade(IAPItemIds id) {
  const int level = GetVipLevelFromIAPIds(id);
  // What was to be raised may have ended while it was paid for: then it begins anew.
  const int days = isVipActived() ? GetVipUpgradeBonusDays(level) : VIPCollection::GetPromoData().freeDaysForNormal;
  UserDataDictionary::Items().PurchaseVip(level, days);
}

// ---- What it opens

bool VIP::Opens(const VIPData* level, CharacterNameID id, bool includeDefaults) {
  if (!level || id == CharacterNameID::UNKNOWN || id == CharacterNameID::IRON_SHARK || CharacterHelper::IsHidden(id))
    return false;
  auto data = CharacterDataManager::Get(id);
  if (!data || data->unlockType == CharacterUnlockType::COMING_SOON ||
      (data->unlockType == CharacterUnlockType::UNLOCK_BY_DEFAULT && !includeDefaults))
    return false;
  return data->realPersonCharacter ? level->unlockCelebs : level->unlockCharacters;
}

bool VIP::IsCharacterUnlockedByVip(CharacterNameID id) { return Opens(ActiveLevel(), id, false); }
bool VIP::IsBattleGridUnlockedByVip(int id) { return OpensGrid(ActiveLevel(), id); }
bool VIP::IsSwitcherUnlockedByVip(int id) { return OpensSwitcher(ActiveLevel(), id); }
bool VIP::IsBubbleSetUnlockedByVip(int id) { return OpensBubbles(ActiveLevel(), id); }

int VIP::GetUnlockedCharacterCountByLevel(int level, bool isCeleb, bool includeDefaults) {
  auto data = VIPCollection::GetVipDataFromLevel(level);
  return int(std::ranges::count_if(CHARACTER_IDS, [=](auto& entry) {
    return Opens(data, entry.id, includeDefaults) &&
           CharacterDataManager::Get(entry.id)->realPersonCharacter == isCeleb;
  }));
}

int VIP::GetUnlockedItemCountByLevel(int level) {
  constexpr int everybodys = 5;
  auto data = VIPCollection::GetVipDataFromLevel(level);
  int count = 0;
  for (int id = 0; id < 100; id++) count += OpensGrid(data, id) + OpensSwitcher(data, id) + OpensBubbles(data, id);
  return std::max(count - everybodys, 0);
}

int VIP::GetLevelForBattleGrid(int id) {
  return LowestLevel([id](auto level) { return OpensGrid(level, id); });
}
int VIP::GetLevelForSwitcher(int id) {
  return LowestLevel([id](auto level) { return OpensSwitcher(level, id); });
}
int VIP::GetLevelForBubbleSet(int id) {
  return LowestLevel([id](auto level) { return OpensBubbles(level, id); });
}

std::string VIP::GetTitleString(int level) { return LanguageManager::GetText("LK.VIP.TITLE." + std::to_string(level)); }

void VIP::Init() { couldShowVIPFinishNotice = isVipActived(); }

void VIP::DeInit() {
  couldShowVIPFinishNotice = false;
  MainThreadDispatcher::StopRepeat(checkerKey);
}

void VIP::SetShouldShowVIPExpiredNotice(bool value) {
  UserDataDictionary::Gamesave().SetGameSaveFlags(expiredNoticeKey, value);
  MainThreadDispatcher::StopRepeat(checkerKey);
  if (value) MainThreadDispatcher::InvokeRepeat(checkerKey, RunTimeNoticeVIPExpire, 0, 1);
}

void VIP::ApplyFreeVIPForNewUser() {
  auto& save = UserDataDictionary::Gamesave();
  if (save.GetGameSaveFlags(presentKey, false)) return;
  auto& promo = VIPCollection::GetPromoData();
  UserDataDictionary::Items().PurchaseVip(promo.levelForNewUserGiftVIP, promo.freeDaysForNewUserGiftVIP);
  save.SetGameSaveFlags(presentKey, true);
  VIPBonusPanel::Show();
  couldShowVIPFinishNotice = false;
}

void VIP::NoticeVIPExpire() {
  const int days = VipDaysLeft();
  if (isVipActived() && couldShowVIPFinishNotice && (days <= 3 || days == 5 || days == 7)) {
    couldShowVIPFinishNotice = false;
    VIPPromoDialog::Show();
  }
  NoticeVIPAlreadyExpired();
  MainThreadDispatcher::StopRepeat(checkerKey);
  if (isVipActived()) MainThreadDispatcher::InvokeRepeat(checkerKey, RunTimeNoticeVIPExpire, 0, 1);
}

void VIP::RunTimeNoticeVIPExpire() {  // never between the choice of the fighters and the end of their battle
  auto match = MVC_Multiplayer_Manager_Base::Instance();
  if (!match || match->State() == MVC_Multiplayer_Manager_Base::State_Lobby) NoticeVIPAlreadyExpired();
}

void VIP::NoticeVIPAlreadyExpired() {
  if (Character_GlobalInfo::battleStands || !NFServerTime::isServerTimeActive() || isVipActived()) return;
  if (!UserDataDictionary::Gamesave().GetGameSaveFlags(expiredNoticeKey, false)) return;
  SetShouldShowVIPExpiredNotice(false);
  auto& items = UserDataDictionary::Items();  // what was only lent goes back
  items.TrySetToDefaultBattleBubble();
  items.TrySetToDefaultBattleGrid();
  items.TrySetToDefaultSwitcher();
  VIPPromoDialog::Show();
}
