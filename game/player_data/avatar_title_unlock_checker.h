// Which profile pictures and titles a player has earned. What is new is gathered in NewUnlocks, to be shown.
#pragma once
#include <string>

#include "game/battle_model/model/game_result.h"
#include "game/foundation/character_name_id.h"

class NewUnlocks;
namespace Model {
class Model_Core;
}

class AvatarTitleUnlockChecker {
public:
  static void SetDefaultUnlocks();  // what every new player has
  static void UnlockCharacterDefaults(CharacterNameID charID);

  // After a match, once the records know of it. `resetPrevResult`: begins a new list of what is new. `match`: for what
  // its end earns.
  static NewUnlocks& CheckUnlocks_Adventure(CharacterNameID charID, bool victorious, bool resetPrevResult);
  static NewUnlocks& CheckUnlocks_PVP_Local(Model::GameResult result, bool resetPrevResult,
                                            const Model::Model_Core* match = nullptr);
  static NewUnlocks& CheckUnlocks_PVP_NetworkRanked(CharacterNameID charID, CharacterNameID opponentCharID,
                                                    const std::string& opponentPlayerID, Model::GameResult result,
                                                    bool resetPrevResult, const Model::Model_Core* match = nullptr);
};
