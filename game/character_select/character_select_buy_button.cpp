#include "game/character_select/character_select_buy_button.h"

#include "engine/core/log.h"
#include "engine/scene/template.h"
#include "game/characters/character_asset_loader.h"
#include "game/economy/purchases/shop_buy_button.h"
#include "game/economy/purchases/soft_currency_buy_button.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/character_data.h"
#include "game/player_data/owned_characters.h"
#include "game/player_data/profile_unlockables.h"

Node* CharacterSelectBuyButton::SetupBuyButton(CharacterNameID character, Node* root) {
  if (Character_GlobalInfo::isOfflineMode || !IsCharacterLocked(character)) return nullptr;
  const std::string path = CharacterHelper::GetUnlockButtonPrefab(character);
  if (path.empty() || !HasTemplate(path)) {
    LogError("Cannot load unlock button prefab for " + NameOf(character));
    return nullptr;
  }
  Node* button = Instantiate(path, root);
  const CharacterData& data = *CharacterDataManager::Get(character);
  if (auto sale = button->Get<PearlBuyButton>()) {
    sale->Setup(data.localizedText().name(), IAPItemIds(data.iapId), data.virtualPrice, data.virtualCurrency,
                [character] { return OwnsCharacter(character); });
    sale->SetItemPicture(FaceOf(character));
    CharacterAssetLoader::Get(character, sale, [sale](CharacterAssetLoader& loader) {
      sale->SetItemPicture(loader.LoadPose_Dynamic(), SoftCurrencyBuyButton::FIGHTER_PICTURE_SIZE);
    });
  }
  if (auto store = button->Get<ExpressCharacterBuyButton>()) store->SetItem(IAPItemIds(data.iapId));
  return button;
}
