// What unlocks a fighter that the player doesn't have, shown where it was picked: a price, or what to do for it.
#pragma once
#include <functional>

#include "game/foundation/character_name_id.h"

class Node;

class CharacterSelectBuyButton {
public:
  // Null when there is nothing to unlock, or no store to reach.
  static Node* SetupBuyButton(CharacterNameID character, Node* root, std::function<void()> onPurchaseDone);
};
