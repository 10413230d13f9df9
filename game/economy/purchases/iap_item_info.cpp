#include "game/economy/purchases/iap_item_info.h"

#include <algorithm>

#include "game/economy/purchases/in_app_purchase.h"
#include "game/foundation/game_item_info.h"

using enum IAPItemIds;
using Data = IapItemInfo::IapItemData;

namespace {

std::string Lower(std::string text) {
  std::ranges::transform(text, text.begin(), [](unsigned char letter) { return std::tolower(letter); });
  return text;
}

std::string TitleCase(std::string name) {  // DARK_TIDE becomes Dark_Tide
  for (size_t at = 1; at < name.size(); at++)
    if (name[at - 1] != '_') name[at] = char(std::tolower(static_cast<unsigned char>(name[at])));
  return name;
}

struct Table {
  std::vector<Data> items;

  Data& AddItem(IAPItemIds id) { return items.emplace_back(Data{.id = id}); }

  // Adds products whose store keys are derived from their names: vl_bgm_dark_tide and VL_BGM_Dark_Tide for
  // VL_BGM_DARK_TIDE.
  void AddFamily(const std::string& family, std::initializer_list<IAPItemIds> ids, ProductType type, int firstNumber,
                 const std::string& ending = "") {
    for (IAPItemIds id : ids) {
      const std::string name = NameOf(id);
      AddItem(id)
          .AddiOSKey(family + TitleCase(name.substr(family.size())) + ending)
          .AddAndroidKey(Lower(name))
          .SetType(type)
          .SetNumKey(firstNumber < 0 ? -1 : firstNumber++);
    }
  }

  void AddPacks(const std::string& key, std::initializer_list<IAPItemIds> ids, int firstNumber) {
    for (IAPItemIds id : ids) {
      const std::string name = NameOf(id), amount = name.substr(name.rfind('_') + 1);
      AddItem(id)
          .AddiOSKey("VL_" + key + amount)
          .AddAndroidKey("vl_" + key + amount)
          .SetNumKey(firstNumber < 0 ? -1 : firstNumber++);
    }
  }

  Data& operator[](IAPItemIds id) { return *std::ranges::find(items, id, &Data::id); }
};

const Data* Find(auto member, const auto& value) {
  auto& all = IapItemInfo::allIAPItems();
  auto found = std::ranges::find(all, value, member);
  return found == all.end() ? nullptr : &*found;
}

}  // namespace

std::vector<Data> IapItemInfo::InitIAPItems() {
  constexpr auto permanent = ProductType::NonConsumable, consumable = ProductType::Consumable;
  Table table;
  table.AddFamily("VL_BGM_",
                  {VL_BGM_BUSTLING_MYSTERY, VL_BGM_CRYPTIC_PEARLS, VL_BGM_DARK_TIDE, VL_BGM_RESISTANCE_RATTLE,
                   VL_BGM_ROYAL_CALAMITY, VL_BGM_SINISTER_TECHNOLOGY, VL_BGM_SOOTHING_STRUGGLE},
                  permanent, 23);
  table.AddFamily("VL_BGM_",
                  {VL_BGM_SENSATIONAL_ENIGMA, VL_BGM_MISCHIEVOUS_WANDERER, VL_BGM_ROYAL_FACTOR,
                   VL_BGM_LOST_IN_TRANSLATION, VL_BGM_BEATY_FIDDLER, VL_BGM_SERENE_TROLLING,
                   VL_BGM_BREATH_TAKING_BEAUTY, VL_BGM_PROUD_HERITAGE, VL_BGM_LIVELY_VIBE, VL_BGM_ECCENTRIC_SPRITE,
                   VL_BGM_STRANGE_JUKEBOX, VL_BGM_IKA_KAVO_THEME, VL_BGM_TAKO_GORTH_THEME},
                  permanent, -1);
  table.AddFamily("VL_Background_",
                  {VL_BACKGROUND_ARMY_BASE, VL_BACKGROUND_BROADWAY, VL_BACKGROUND_PALACE, VL_BACKGROUND_PARLIAMENT,
                   VL_BACKGROUND_SECRET_BASE, VL_BACKGROUND_STADIUM},
                  permanent, 30);
  table.AddPacks(
      "currency_",
      {VL_CURRENCY_1500, VL_CURRENCY_5000, VL_CURRENCY_14000, VL_CURRENCY_27000, VL_CURRENCY_75000, VL_CURRENCY_120000},
      0);
  table.AddPacks("shells_", {VL_SHELLS_10, VL_SHELLS_25, VL_SHELLS_40, VL_SHELLS_80}, 6);
  table.AddPacks(
      "shells_",
      {VL_SHELL_PACK_20, VL_SHELL_PACK_50, VL_SHELL_PACK_150, VL_SHELL_PACK_350, VL_SHELL_PACK_700, VL_SHELL_PACK_1600},
      -1);
  table.AddFamily(
      "VL_Character_",
      {VL_CHARACTER_IKA_COMMANDO, VL_CHARACTER_IKA_TIBBA, VL_CHARACTER_IKA_PUNK, VL_CHARACTER_IKA_SCIENTST,
       VL_CHARACTER_IKA_SECRET_AGENT, VL_CHARACTER_IKA_WAITRESS, VL_CHARACTER_TAKO_CHEF, VL_CHARACTER_TAKO_GODFATHER,
       VL_CHARACTER_TAKO_NERD, VL_CHARACTER_TAKO_NINJA, VL_CHARACTER_TAKO_WRESTLER},
      consumable, 12);
  table.AddFamily("VL_Character_",
                  {VL_CHARACTER_TAKO_PELLA, VL_CHARACTER_TAKO_ZUMP, VL_CHARACTER_IKA_PRYSK, VL_CHARACTER_IKA_GRUF,
                   VL_CHARACTER_TAKO_KLOD, VL_CHARACTER_MERMAID_ORVELLE, VL_CHARACTER_TAKO_BASKO,
                   VL_CHARACTER_TAKO_ZELVA, VL_CHARACTER_IKA_VONA, VL_CHARACTER_TAKO_QV, VL_CHARACTER_IKA_KAVO,
                   VL_CHARACTER_TAKO_GORTH, VL_CHARACTER_TAKO_WIMBO},
                  consumable, -1, "_c");
  table.AddFamily("VL_Character_", {VL_CHARACTER_IRON_SHARK}, consumable, -1);
  table.AddFamily("VL_", {VL_INFINITE_GAMEPLAY}, permanent, 36);
  table.AddFamily("VL_", {VL_INSTANT_KILL_BUBBLE}, permanent, -1);
  table.AddFamily("VL_", {VL_NO_ADS}, permanent, 10);
  table.AddFamily("VL_", {VL_PVP_NO_ADS}, permanent, -1);
  table.AddFamily("VL_", {VL_STARTER_BUNDLE}, consumable, 11);

  for (auto [id, key] : {std::pair{VIP_1, "I_original_price"},
                         {VIP_2, "II_original_price"},
                         {VIP_3, "III_original_price"},
                         {VIP_4, "IV_original_price"},
                         {VIP_1_TO_2, "I_to_VIP_II_upgrade"},
                         {VIP_1_TO_3, "I_to_VIP_III_upgrade"},
                         {VIP_1_TO_4, "I_to_VIP_IV_upgrade"},
                         {VIP_2_TO_3, "II_to_VIP_III_upgrade"},
                         {VIP_2_TO_4, "II_to_VIP_IV_upgrade"},
                         {VIP_3_TO_4, "III_to_VIP_IV_upgrade"}})
    table.AddItem(id).AddiOSKey(std::string("VIP_") + key).AddAndroidKey(Lower(std::string("VIP_") + key));

  // These keys aren't derived from the products' names. The stores have registered them, so they can't be changed.
  table[VL_BGM_SENSATIONAL_ENIGMA].AddiOSKey("vl_bgm_sensational_enigma");
  table[VL_BGM_MISCHIEVOUS_WANDERER].AddiOSKey("vl_bgm_mischievous_wanderer");
  table[VL_BGM_LOST_IN_TRANSLATION].AddiOSKey("VL_BGM_Lost_in_Translation").AddAndroidKey("bgm_lost_in_translation");
  table[VL_BGM_BREATH_TAKING_BEAUTY]
      .AddiOSKey("VL_BGM_Breathtaking_Beauty")
      .AddAndroidKey("vl_bgm_breathtaking_beauty");
  table[VL_BGM_IKA_KAVO_THEME].AddiOSKey("VL_BGM_Funky_Cephalopodia").AddAndroidKey("vl_bgm_funky_cephalopodia");
  table[VL_BGM_TAKO_GORTH_THEME].AddiOSKey("VL_BGM_TAKO_GORTH_THEME").AddAndroidKey("VL_BGM_TAKO_GORTH_THEME");
  table[VL_CHARACTER_IKA_TIBBA].AddiOSKey("VL_Character_Ika_Tibba_c");
  table[VL_PVP_NO_ADS].AddiOSKey("VL_PvP_No_Ads");
  table[VL_STARTER_BUNDLE].AddiOSKey("VL_Starters_Bundle");
  return table.items;
}

const std::vector<Data>& IapItemInfo::allIAPItems() {
  static const std::vector<Data> items = InitIAPItems();
  return items;
}

std::string IapItemInfo::GetAndroidKey(IAPItemIds id) {
  auto item = Find(&Data::id, id);
  return item ? item->androidKey : "";
}
std::string IapItemInfo::GetIOSKey(IAPItemIds id) {
  auto item = Find(&Data::id, id);
  return item ? item->iosKey : "";
}
ProductType IapItemInfo::GetItemType(IAPItemIds id) {
  auto item = Find(&Data::id, id);
  return item ? item->type : ProductType::Consumable;
}
IAPItemIds IapItemInfo::GetIAPItemIdsFromString(const std::string& key) {
  auto item = Find(&Data::androidKey, key);
  return item ? item->id : UNKNOWN;
}
IAPItemIds IapItemInfo::GetIAPItemIdsFromNumber(int number) {
  auto item = Find(&Data::numberBasedId, number);
  return item ? item->id : UNKNOWN;
}
std::string IapItemInfo::GetPlatformIdFromNumberbasedKey(int number) {
  return GetPlatformId(GetIAPItemIdsFromNumber(number));
}

bool IapItemInfo::GetAvailableToPurchase(IAPItemIds id) { return InAppPurchase::CanBuy(id); }
SET_HOOK(IsProductAvailable, [](int iapId) { return IapItemInfo::GetAvailableToPurchase(IAPItemIds(iapId)); })

std::string IapItemInfo::ToString() {
  std::string all = "[IapItemInfo\r\n";
  for (auto& item : allIAPItems()) {
    constexpr const char* types[] = {"Consumable", "NonConsumable", "Subscription"};
    all += "[IapItemData " + NameOf(item.id) + ", " + types[int(item.type)] + ", ios: " + item.iosKey +
           ", Android: " + item.androidKey + ", numberKey: " + std::to_string(item.numberBasedId) + "]\r\n";
  }
  return all + "]";
}
