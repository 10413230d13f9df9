// What the two players of an online match tell each other: JSON records that begin with "msg_id". Enums travel as
// numbers, and nothing that comes in is trusted: whoever reads a record checks its range.
#pragma once
#include <vector>

#include "game/online/player_state.h"
#include "game/player_data/network_user_info.h"
#include "server/protocol/match_messages.h"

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

struct Msg_PlayerData {
  int msg_id = MsgType_PlayerData;
  NetworkUserInfo data;
  bool updateDataOnly = false;  // the match goes on: only the profile is new
  std::string version;          // of the sender's game
};
SCENE_RECORD(Msg_PlayerData, msg_id, data, updateDataOnly, version)

struct Msg_PlayerState {
  int msg_id = MsgType_PlayerState;
  PlayerStateData data;
};
SCENE_RECORD(Msg_PlayerState, msg_id, data)

struct Msg_SwitchState {
  int msg_id = 0, loadedBubble = 0, spareBubble = 0;
  float revengeSuperLevel = 0;
};
SCENE_RECORD(Msg_SwitchState, msg_id, loadedBubble, spareBubble, revengeSuperLevel)

struct Msg_Shoot {
  int msg_id = MsgType_Shoot;
  float gameTime = 0;
  int aimTarget = 0, shotBubble = 0, loadedBubble = 0, spareBubble = 0;  // the last two as they are after the shot
};
SCENE_RECORD(Msg_Shoot, msg_id, gameTime, aimTarget, shotBubble, loadedBubble, spareBubble)

struct Msg_SyncData {  // the sender's own rings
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
