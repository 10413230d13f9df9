#include "game/online/player_state.h"

#include "game/foundation/character_global_info.h"
#include "game/online/controller_network_nf.h"
#include "game/online/mvc_multiplayer_manager_base.h"

void PlayerState::Send() const {
  if (auto channel = Controller_Network_NF::Instance(); channel && IsLocalPlayer) channel->RefreshPlayerState();
}

void PlayerState::SetState(Controller_Network_PlayerState value) {
  data._state = value;
  Send();
}

void PlayerState::SetCharacterNameID(CharacterNameID value) {
  data._characterNameID = int(value);
  auto manager = OnlineMatch::Instance();
  if (manager) (IsLocalPlayer ? manager->Player1 : manager->Player2) = value;
  if (IsLocalPlayer) Character_GlobalInfo::SetMainPlayer(value);
  else Character_GlobalInfo::SetOpponentPlayer(value);
  Send();
}

void PlayerState::SetCharacterLocked(bool value) {
  data._characterLocked = value;
  // Send the profile first, with this fighter's rank and the results of the last match: the gates show it, and close as
  // soon as both players have confirmed.
  if (auto channel = Controller_Network_NF::Instance(); IsLocalPlayer && value && channel)
    channel->SendPlayerData(true);
  Send();
  auto manager = OnlineMatch::Instance();
  if (!manager) return;
  bool& locked = IsLocalPlayer ? manager->Player1Locked : manager->Player2Locked;
  if (std::exchange(locked, value) != value) manager->RefreshCharacterData();
}

void PlayerState::SetGameDuration(int seconds) {
  auto channel = Controller_Network_NF::Instance();
  if (seconds == 0 || (!IsLocalPlayer && channel && channel->IsHost)) return;
  Character_GlobalInfo::gameDuration = seconds;
  data._gameDuration = seconds;
  Send();
}
