#include "game/lan/lan_player_card.h"

#include "engine/core/write_number.h"
#include "engine/text/text.h"
#include "game/characters/posed_fighter.h"
#include "game/player_data/device_prefs_manager.h"
#include "game/player_data/game_save.h"
#include "game/player_data/network_user_info.h"

void LanPlayerCard::Show(const std::string& name, int64_t wins, int draws, int losses) {
  playerName->text = name;
  winCount->text = WithCommas(wins);
  drawCount->text = WithCommas(draws);
  loseCount->text = WithCommas(losses);
}

void LanPlayerCard::ShowPlaceholder(const std::string& caption) {
  playerName->text = caption;
  winCount->text = drawCount->text = loseCount->text = "?";
  if (fighter) fighter->ShowSilhouette();
}

void LanPlayerCard::ShowOwn() {
  const auto own = UserDataDictionary::ToNetworkUserInfo();
  Show(*DevicePrefsManager::PlayerName(), own.win, own.draw, own.lose);
  const CharacterNameID last = UserDataDictionary::Gamesave().LastPlayedPVPCharacter;
  if (fighter) fighter->Show(last == CharacterNameID::UNKNOWN ? CharacterNameID::IKA_PRINCESS : last);
}

SCENE_NAMES(LanPlayerCard, playerName, winCount, drawCount, loseCount, fighter)
