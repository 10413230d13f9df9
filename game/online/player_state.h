// One player's state in an online match: fighter, whether the choice is final, match length, and progress. Changes of
// the local player's state are sent to the opponent. Changes of the opponent's state are applied to the match.
#pragma once
#include "game/foundation/character_name_id.h"
#include "server/protocol/match_messages.h"

class PlayerState {
public:
  explicit PlayerState(bool IsLocalPlayer = false) : IsLocalPlayer(IsLocalPlayer) {}

  const PlayerStateData& Data() const { return data; }
  Controller_Network_PlayerState State() const { return data._state; }
  bool CharacterLocked() const { return data._characterLocked; }
  void SetState(Controller_Network_PlayerState value);
  void SetCharacterNameID(CharacterNameID value);
  void SetCharacterLocked(bool value);  // when both players have confirmed, the gates close
  void SetGameDuration(int seconds);    // the guest's value is ignored

  bool IsLocalPlayer;

private:
  void Send() const;

  PlayerStateData data;
};
