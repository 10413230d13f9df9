#include "game/economy/vip_widgets.h"

#include "game/economy/vip.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/vip_collection.h"

void VIPMedal::SetVIPMedal(int level) {
  SetupFromVIPData(VIPCollection::GetVipDataFromLevel(std::clamp(level, 1, VIP::maxVipLevel)));
}
void VIPMedal::SetBundleMedal() { SetupFromVIPData(VIPCollection::GetBundleData()); }

void VIPMedal::SetupFromVIPData(const VIPData* data) {
  if (!data) return;
  medalImg->picture = Ref(Picture::Find(data->medalImgName));
  titleTxt->text = LanguageManager::GetTextFormat(data->title, {"<br>"});
  if (popularTagObject) popularTagObject->SetActive(data->isPopular);
}

void VIPItemGroup::SetVIPItems(int level, bool space) {
  Clear();
  auto data = VIPCollection::GetVipDataFromLevel(level);
  if (!data) return;
  if (data->unlockCharacters) AddItem("LK.VIP.ITEM.CHARACTERS", VIP::GetUnlockedCharacterCountByLevel(level, false));
  else AddSpace(space);
  if (data->unlockCelebs) AddItem("LK.VIP.ITEM.CELEBS", VIP::GetUnlockedCharacterCountByLevel(level, true));
  else AddSpace(space);
  for (const char* item : {"LK.VIP.ITEM.EQUIPS", "LK.VIP.ITEM.BATTLE_BONUS"}) {
    if (data->unlockCustomizableItems) AddItem(item, VIP::GetUnlockedItemCountByLevel(level));
    else AddSpace(space);
  }
  AddItem("LK.VIP.ITEM.NO_ADS");
}

void VIPItemGroup::SetBundleItems() {
  Clear();
  if (!VIPCollection::GetBundleData()) return;
  constexpr int ofEach = 3;
  AddItem("LK.VIP.ITEM.CHARACTERS", ofEach);
  AddItem("LK.VIP.ITEM.POWER_UPS", ofEach);
  AddItem("LK.VIP.ITEM.POWER_UPS.INFO");
  AddItem("LK.VIP.ITEM.NO_ADS");
  AddSpace(true);
}

void VIPItemGroup::AddItem(const std::string& title, int count) {
  Node* row = itemTemplate->Copy(node);
  row->Find("Title")->Get<Label>()->text = title;
  row->Find("Count")->Get<Label>()->text = count > 0 ? "x " + std::to_string(count) : "";
}

void VIPItemGroup::Clear() {
  for (Node* row : node->Children()) Destroy(row);
}

SCENE_NAMES(VIPMedal, medalImg, titleTxt, popularTagObject)
SCENE_NAMES(VIPItemGroup, itemTemplate)
