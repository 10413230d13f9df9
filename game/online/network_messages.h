// The message of an online match that only games read: a player's profile. All others stand in
// server/protocol/match_messages.h.
#pragma once
#include "game/player_data/network_user_info.h"
#include "server/protocol/match_messages.h"

struct Msg_PlayerData {
  int msg_id = MsgType_PlayerData;
  NetworkUserInfo data;
  bool updateDataOnly = false;  // the match goes on: only the profile is new
  std::string version;          // of the sender's game
};
SCENE_RECORD(Msg_PlayerData, msg_id, data, updateDataOnly, version)
