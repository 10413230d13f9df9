#include "game/economy/vip.h"

#include "game/characters/character_data.h"
#include "game/economy/vip_bonus_panel.h"
#include "game/economy/vip_collection.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/network/nf_server_time.h"
#include "game/player_data/game_save.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"

namespace {

constexpr const char *expiredNoticeKey = "ShouldShowVIPExpiredNotice", *presentKey = "FreeVIPForNewUser",
                     *checkerKey = "VIP_EXPIRE_CHECKER";
Global<bool> couldShowVIPFinishNotice{true};

int Level() { return UserDataDictionary::Items().VipLevel; }
const VIPData* ActiveLevel() { return VIP::isVipActived() ? VIPCollection::GetVipDataFromLevel(Level()) : nullptr; }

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

void Tell(const std::string& key, const std::vector<std::string>& values) {
  DialogManager::Show("LK.VIP", LanguageManager::GetTextFormat(key, values));
}

}  // namespace

bool VIP::isVipActived() {
  return NFServerTime::isServerTimeActive() && Level() >= 1 && Level() <= 4 &&
         NFServerTime::GetUTC() < UserDataDictionary::Items().VipExpireTimeUTC();
}

int VIP::VipDaysLeft() {
  if (!isVipActived()) return 0;
  return int((UserDataDictionary::Items().VipExpireTimeUTC() - NFServerTime::GetUTC()) / std::chrono::hours(24));
}

bool VIP::Opens(const VIPData* level, CharacterNameID id) {
  if (!level || id == CharacterNameID::UNKNOWN || id == CharacterNameID::IRON_SHARK || CharacterHelper::IsHidden(id))
    return false;
  auto data = CharacterDataManager::Get(id);
  if (!data || data->unlockType == CharacterUnlockType::COMING_SOON ||
      data->unlockType == CharacterUnlockType::UNLOCK_BY_DEFAULT)
    return false;
  return data->realPersonCharacter ? level->unlockCelebs : level->unlockCharacters;
}

bool VIP::IsCharacterUnlockedByVip(CharacterNameID id) { return Opens(ActiveLevel(), id); }
bool VIP::IsBattleGridUnlockedByVip(int id) { return OpensGrid(ActiveLevel(), id); }
bool VIP::IsSwitcherUnlockedByVip(int id) { return OpensSwitcher(ActiveLevel(), id); }
bool VIP::IsBubbleSetUnlockedByVip(int id) { return OpensBubbles(ActiveLevel(), id); }

int VIP::GetUnlockedCharacterCountByLevel(int level) {
  auto data = VIPCollection::GetVipDataFromLevel(level);
  return int(std::ranges::count_if(CHARACTER_IDS, [data](auto& entry) { return Opens(data, entry.id); }));
}

int VIP::GetUnlockedItemCountByLevel(int level) {
  constexpr int everybodys = 5;
  auto data = VIPCollection::GetVipDataFromLevel(level);
  int count = 0;
  for (int id = 0; id < 100; id++) count += OpensGrid(data, id) + OpensSwitcher(data, id) + OpensBubbles(data, id);
  return std::max(count - everybodys, 0);
}

std::string VIP::GetTitleString(int level) { return LanguageManager::GetText("LK.VIP.TITLE." + std::to_string(level)); }

void VIP::Init() { couldShowVIPFinishNotice = isVipActived(); }

void VIP::DeInit() {
  couldShowVIPFinishNotice = false;
  MainThreadDispatcher::StopRepeat(checkerKey);
}

void VIP::SetShouldShowVIPExpiredNotice(bool value) {
  UserDataDictionary::Gamesave().SetGameSaveFlags(expiredNoticeKey, value);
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
  int days = VipDaysLeft();
  if (isVipActived() && couldShowVIPFinishNotice && (days <= 3 || days == 5 || days == 7)) {
    couldShowVIPFinishNotice = false;
    Tell(days > 0 ? "LK.VIP.PROMO.TITLE.NOTICE" : "LK.VIP.PROMO.TITLE.NOTICE.0DAY",
         {GetTitleString(Level()), std::to_string(days)});
  }
  NoticeVIPAlreadyExpired();
  MainThreadDispatcher::StopRepeat(checkerKey);
  if (isVipActived()) MainThreadDispatcher::InvokeRepeat(checkerKey, NoticeVIPAlreadyExpired, 0, 1);
}

// What was only lent goes back; never in the middle of a battle.
void VIP::NoticeVIPAlreadyExpired() {
  if (Character_GlobalInfo::battleStands || !NFServerTime::isServerTimeActive() || isVipActived()) return;
  if (!UserDataDictionary::Gamesave().GetGameSaveFlags(expiredNoticeKey, false)) return;
  SetShouldShowVIPExpiredNotice(false);
  MainThreadDispatcher::StopRepeat(checkerKey);
  auto& items = UserDataDictionary::Items();
  items.TrySetToDefaultBattleBubble();
  items.TrySetToDefaultBattleGrid();
  items.TrySetToDefaultSwitcher();
  Tell("LK.VIP.PROMO.TITLE.EXPIRED", {GetTitleString(Level())});
}
