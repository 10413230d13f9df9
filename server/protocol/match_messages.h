// What the two players of an online match tell each other: JSON records that begin with "msg_id". Enums travel as
// numbers. Both games and the server that passes them on read them here and act on nothing else, so that no word is a
// shot for one of them and none for another.
#pragma once
#include <array>
#include <optional>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/core/hook.h"
#include "engine/core/names.h"

enum MsgType {
  MsgType_General = 200,
  MsgType_PlayerData = 201,
  MsgType_MultiplayerState = 202,
  MsgType_PlayerState = 203,
  MsgType_TargetBubblesPopulated = 204,
  MsgType_AimLine = 205,
  MsgType_Shoot = 206,
  MsgType_Switch = 207,
  MsgType_GameResult = 208,
  MsgType_RozAzOr = 209,
  MsgType_StunBreak = 210,
  MsgType_RevengeSuper = 211,
  MsgType_BattleEnhancer = 212,
  MsgType_SendMessage = 213,
  MsgType_Sync = 214,
  MsgType_HeartBeat = 215,
  MsgType_Score = 216,  // the final one, after a private match
};

enum class Controller_Network_PlayerState {
  LOBBY_START = 0,
  LOBBY_WAITINGFORACCEPT = 1,
  CHARACTERSELECT_START = 2,
  CHARACTERSELECT_CHOOSING = 3,
  CHARACTERSELECT_LOCKED = 4,
  GAME_START = 5,
  GAME_STARTANIMATIONREADY = 6,
  GAME_GAMEPLAYREADY = 7,  // once both say so the fight begins
};
SCENE_ENUM(Controller_Network_PlayerState, LOBBY_START, LOBBY_WAITINGFORACCEPT, CHARACTERSELECT_START,
           CHARACTERSELECT_CHOOSING, CHARACTERSELECT_LOCKED, GAME_START, GAME_STARTANIMATIONREADY, GAME_GAMEPLAYREADY)

struct NFIRequest {
  int msg_id = 0;
};
SCENE_RECORD(NFIRequest, msg_id)

struct Msg_Int {
  int msg_id = 0, value = 0;
};
SCENE_RECORD(Msg_Int, msg_id, value)

struct Msg_Float {
  int msg_id = 0;
  float value = 0;
};
SCENE_RECORD(Msg_Float, msg_id, value)

struct PlayerStateData {
  bool _characterLocked = false;
  Controller_Network_PlayerState _state = Controller_Network_PlayerState::LOBBY_START;
  int _characterNameID = 0;  // a fighter's
  int _gameDuration = 0;     // shown seconds; 0: not settled here
  // Of the battle that stands here: one may have changed his mind in the moment in which the other one's gates closed.
  // -1 and 0: none does; a duration of -1: it has no clock. It begins only when both see the same one, and so does the
  // server.
  int _opponentNameID = -1, _battleDuration = 0;

  bool Sees(int own, int opponent, int seconds) const {  // this battle: between these two fighters, as long as this
    return _characterNameID == own && (_opponentNameID < 0 || _opponentNameID == opponent) && seconds != 0 &&
           _battleDuration == seconds;
  }
};
SCENE_RECORD(PlayerStateData, _characterLocked, _state, _characterNameID, _gameDuration, _opponentNameID,
             _battleDuration)

struct Msg_PlayerState {
  int msg_id = MsgType_PlayerState;
  PlayerStateData data;
};
SCENE_RECORD(Msg_PlayerState, msg_id, data)

struct NamedLooks {  // of a player's profile: boards and switchers, those that are worn and all that help in battle
  int battleGridID = 0, switcherID = 0;
  std::vector<int> battleGrids, switchers;
};
SCENE_RECORD(NamedLooks, battleGridID, switcherID, battleGrids, switchers)

struct Msg_Looks {
  int msg_id = MsgType_PlayerData;
  NamedLooks data;
  bool updateDataOnly = false;  // the match goes on: only the profile is new
  std::string version;          // of the sender's game
};
SCENE_RECORD(Msg_Looks, msg_id, data, updateDataOnly, version)

struct Msg_SwitchState {
  int msg_id = 0, loadedBubble = 0, spareBubble = 0;
  float revengeSuperLevel = 0;
};
SCENE_RECORD(Msg_SwitchState, msg_id, loadedBubble, spareBubble, revengeSuperLevel)

struct Msg_Shoot {
  int msg_id = MsgType_Shoot;
  float gameTime = 0;
  int aimTarget = 0, shotBubble = 0, loadedBubble = 0, spareBubble = 0;  // the last two as they are after the shot
  int draws = 0;  // bubbles that the sender has drawn by then, but for the first two
};
SCENE_RECORD(Msg_Shoot, msg_id, gameTime, aimTarget, shotBubble, loadedBubble, spareBubble, draws)

struct Msg_SyncData {  // the sender's own rings, a number for each slot
  static constexpr std::array<size_t, 3> Slots = {9, 13, 17};
  int msg_id = 0;
  float gameTime = 0;
  int result = 0;
  std::vector<int> innerRing1, middleRing1, outerRing1;
  bool isReady = false;
};
SCENE_RECORD(Msg_SyncData, msg_id, gameTime, result, innerRing1, middleRing1, outerRing1, isReady)

struct Msg_RevengeSuper {
  int msg_id = MsgType_RevengeSuper, bubbleType = 0, state = 0;
};
SCENE_RECORD(Msg_RevengeSuper, msg_id, bubbleType, state)

struct Msg_BattleEnhancer {
  int msg_id = MsgType_BattleEnhancer;
  float timeStamp = 0;
  int type = 0, state = 0, level = 0;
};
SCENE_RECORD(Msg_BattleEnhancer, msg_id, timeStamp, type, state, level)

struct MatchMessage {
  // Each kind has one of these. Of a profile only the looks and the game are read, all else is a matter between the two
  // games. Of what nobody here knows it is the kind.
  std::variant<NFIRequest, Msg_Int, Msg_Float, Msg_Looks, Msg_PlayerState, Msg_SwitchState, Msg_Shoot, Msg_SyncData,
               Msg_RevengeSuper, Msg_BattleEnhancer>
      record;

  int Id() const {
    return std::visit([](auto& one) { return one.msg_id; }, record);
  }
  template <class Record> const Record& As() const { return std::get<Record>(record); }
};

// None for what no game says: no record, a value of another kind or one that can't be right, too many words. What is
// missing is 0, false or empty.
std::optional<MatchMessage> ReadMatchMessage(std::string_view text);
inline Hook<bool(const MatchMessage& message)> isAgainstRules;  // whoever knows them answers
