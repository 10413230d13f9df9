// What one side of an online match has settled: its fighter and whether that is final, how long the match lasts, and
// how far it has come. Each change of the player's own side travels to the opponent; what comes from there is written
// into the match.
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
  void SetCharacterLocked(bool value);  // once both sides are, the match begins
  void SetGameDuration(int seconds);    // the host's counts

  bool IsLocalPlayer;

private:
  void Send() const;

  PlayerStateData data;
};
