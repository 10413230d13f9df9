#include "game/economy/shop/stage_item.h"

#include "game/economy/purchases/soft_currency_buy_button.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_info.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/items.h"
#include "game/player_data/user_data_dictionary.h"

void StageItem::SetupStage(int stageId) {
  if (stageId == currentStageId || !GameInfo::stage().GetItemDataById(stageId)) return;
  currentStageId = stageId;
  Show();
}

void StageItem::OnEnable() { Listen(*UserDataDictionary::OnOwnedChanged, &StageItem::Show); }

void StageItem::Show() {
  if (currentStageId < 0) return;
  const StageData& stage = *GameInfo::stage().GetItemDataById(currentStageId);
  auto isOwned = [id = StageIds(currentStageId)] { return UserDataDictionary::Items().IsStageUnlock(id); };
  const bool owned = isOwned();
  if (stageNameText) stageNameText->text = stageName();
  if (stageImage) stageImage->picture = stage.LoadSmallStageSprite();
  if (stageLockObject) stageLockObject->SetActive(!owned);
  if (stageUnlockObject) stageUnlockObject->SetActive(owned);
  if (!pearlBuyButton) return;
  ShowPrice();
  pearlBuyButton->Setup(stageName(), IAPItemIds(stage.iapId), stage.virtualPrice, stage.virtualCurrency, isOwned,
                        [this] { UserDataDictionary::Items().SetStageUnlock(StageIds(currentStageId), true); });
  pearlBuyButton->SetItemPicture(stage.LoadSmallStageSprite());
}

void StageItem::ShowName(bool shown) {
  namePlate->SetActive(shown);
  ShowPrice();
}

void StageItem::ShowPrice() {  // hidden on cards that show no name, since other cards partly cover them
  if (!pearlBuyButton) return;
  const bool named = !namePlate || namePlate->Active();
  const bool forSale = GameInfo::stage().GetItemDataById(currentStageId)->virtualPrice > 0;
  pearlBuyButton->node->SetActive(named && forSale && !Character_GlobalInfo::isOfflineMode);
}

std::string StageItem::stageName() const {
  auto stage = GameInfo::stage().GetItemDataById(currentStageId);
  return stage ? LanguageManager::GetText(stage->nameTxtID) : "";
}

void StageItem::SetAlpha(float alpha) { node->Get<Group>()->opacity = alpha; }

SCENE_NAMES(StageItem, stageNameText, namePlate, stageImage, stageLockObject, stageUnlockObject, pearlBuyButton)
