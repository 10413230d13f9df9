// What one side of an online match has settled: its fighter and whether that is final, how long the match lasts, and
// how far it has come. Each change of the player's own side travels to the opponent; what comes from there is written
// into the match.
#pragma once
#include "engine/core/names.h"
#include "game/foundation/character_name_id.h"
#include "server/protocol/match_messages.h"

enum class Controller_Network_PlayerState {
  LOBBY_START = 0,
  LOBBY_WAITINGFORACCEPT = 1,
  CHARACTERSELECT_START = 2,
  CHARACTERSELECT_CHOOSING = 3,
  CHARACTERSELECT_LOCKED = 4,
  GAME_START = 5,
  GAME_STARTANIMATIONREADY = 6,
  GAME_GAMEPLAYREADY = MayFightState,
};
SCENE_ENUM(Controller_Network_PlayerState, LOBBY_START, LOBBY_WAITINGFORACCEPT, CHARACTERSELECT_START,
           CHARACTERSELECT_CHOOSING, CHARACTERSELECT_LOCKED, GAME_START, GAME_STARTANIMATIONREADY, GAME_GAMEPLAYREADY)

struct PlayerStateData {  // as it travels
  bool _characterLocked = false;
  Controller_Network_PlayerState _state = Controller_Network_PlayerState::LOBBY_START;
  CharacterNameID _characterNameID = CharacterNameID::IKA_ARTIST;
  int _gameDuration = 0;  // shown seconds; 0: not settled here
};
SCENE_RECORD(PlayerStateData, _characterLocked, _state, _characterNameID, _gameDuration)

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
