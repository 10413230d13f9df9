// Players can obtain everything that the game shows: fighters, looks, arenas, music, pictures and titles.
#include <gtest/gtest.h>

#include "engine/core/node.h"
#include "game/character_select/character_select_buy_button.h"
#include "game/economy/purchases/in_app_purchase.h"
#include "game/economy/purchases/shop_buy_button.h"
#include "game/economy/purchases/soft_currency_buy_button.h"
#include "game/economy/shop/follow_canvas.h"
#include "game/foundation/game_info.h"
#include "game/player_data/adventure_level_data.h"
#include "game/player_data/avatar_title_unlock_checker.h"
#include "game/player_data/character_data.h"
#include "game/player_data/cosmetics.h"
#include "game/player_data/owned_characters.h"
#include "game/player_data/profile_unlockables.h"
#include "game/widgets/share_button.h"
#include "tests/play/game.h"

namespace {

bool IsWonInAdventure(CharacterNameID id) {  // true if a stage of the adventure unlocks the fighter
  for (auto& level : AdventureLevelDataCollection::instance().levels)
    for (auto& stage : level.AICharacterBasedSettings)
      if (stage.AICharacter == id || stage.fullyInkedRewards.character == id) return true;
  return false;
}

bool CanBeObtained(const CharacterData& fighter) {
  auto button = CharacterSelectBuyButton::SetupBuyButton(fighter.characterId, nullptr);
  if (!button) return !IsCharacterLocked(fighter.characterId);
  switch (fighter.unlockType) {
    case CharacterUnlockType::PEARL_PURCASE: return button->Get<PearlBuyButton>() && fighter.virtualPrice > 0;
    case CharacterUnlockType::IN_APP_PURCHASE:
      return button->Get<ExpressCharacterBuyButton>() &&
             !InAppPurchase::PriceOf(IAPItemIds(fighter.iapId)).text.empty();
    case CharacterUnlockType::FOLLOW_TWITTER: return button->Get<TwitterFollowButton>();
    case CharacterUnlockType::SHARE_TO_UNLOCK: return button->Get<UnlockButtonShare>();
    case CharacterUnlockType::INK_100: return IsWonInAdventure(fighter.characterId);
    case CharacterUnlockType::UNLOCK_ACHIEVEMENT_OCEAN_CRUISE: return true;  // tested in achievements_test.cpp
    default: return false;
  }
}

template <class Collection> std::string
LockedThoughFree() {  // free pictures and titles that are locked although the player owns their fighter
  std::string unobtainable;
  for (auto& one : Collection::instance().items) {
    const bool free = one.cost == 0 && one.UnlockConditionDescription.empty();
    const bool owned = one.isCommon() || !IsCharacterLocked(one.CharID);
    if (free && owned && !one.IsUnlocked()) unobtainable += one.name + " ";
  }
  return unobtainable;
}

}  // namespace

TEST(PlayShop, EverythingShownInTheGameCanBeObtained) {
  Game game({"--scene", "Shop_Scene"});
  EXPECT_EQ(game.Ask([] {
    std::string unobtainable;
    for (auto fighter :
         CharacterDataManager::FindAll([](auto& one) { return !CharacterHelper::IsHidden(one.characterId); }))
      if (!CanBeObtained(*fighter)) unobtainable += NameOf(fighter->characterId) + " ";
    return unobtainable;
  }),
            "");
  EXPECT_EQ(game.Ask([] {
    std::string unobtainable;
    auto look = [&](const char* kind, auto& list, auto isCommon) {
      for (auto& one : list)
        if (one.price <= 0 && !isCommon(one)) unobtainable += std::string(kind) + " ";
    };
    look("board", BattleGridCollection::instance().list,
         [](auto& one) { return one.type == CustomizationTier::Common; });
    look("switcher", SwitcherCollection::instance().list,
         [](auto& one) { return one.type == CustomizationTier::Common; });
    look("bubbles", BubblesCollection::instance().list,
         [](auto& one) { return one.tier == CustomizationTier::Common; });
    for (auto& track : GameInfo::music().data())
      if (!track.unlockByDefault && track.virtualPrice <= 0) unobtainable += track.name + " ";
    for (auto& arena : GameInfo::stage().data())
      if (!arena.unlockByDefault && arena.virtualPrice <= 0) unobtainable += arena.name + " ";
    return unobtainable;
  }),
            "");
  EXPECT_EQ(game.Ask([] {
    AvatarTitleUnlockChecker::SetDefaultUnlocks();
    return LockedThoughFree<AvatarCollection>() + LockedThoughFree<TitleCollection>();
  }),
            "");
}
