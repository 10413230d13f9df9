// Hands over what was bought: the one place where a product becomes something in the player's record.
#pragma once
#include <array>
#include <functional>
#include <string>

#include "game/economy/iap_item_ids.h"
#include "game/foundation/character_name_id.h"

class PurchaseHandler {
public:
  using Action = std::function<void()>;
  static constexpr std::array bundleFighters{CharacterNameID::IKA_COMMANDO, CharacterNameID::IKA_WAITRESS,
                                             CharacterNameID::TAKO_WRESTLER};

  // `onDone` runs in the next frame, or once a membership could begin. What is restored was bought before: it opens
  // again what it opened for good, and brings nothing else.
  static void OnPurchaseComplete(const std::string& storeKey, bool isRestoreMode, Action onDone);
  static void OnPurchaseComplete(IAPItemIds id, bool isRestoreMode, Action onDone);
  static bool UnlockCharacterByIapId(IAPItemIds id, bool isRestoreMode);  // true when that gave one to the player

  static bool Grants(IAPItemIds id);     // anything at all: nothing else may be sold
  static bool ComesBack(IAPItemIds id);  // when it is restored
  static void CountPurchase();           // achievements ask for it

  // Memberships begin by the server's clock. Until it is known they are owed, over a restart if need be.
  static bool IsOwed(IAPItemIds id);
  static bool SayIfOwed(IAPItemIds id);  // to the player, who has paid for it
  static void HandOverOwed();            // the player's record is here
};
