// The message with the player's profile. The server only reads the part of it that is in `Msg_Looks`. All other match
// messages are in server/protocol/match_messages.h.
#pragma once
#include "game/player_data/network_user_info.h"
#include "server/protocol/match_messages.h"

struct Msg_PlayerData {
  int msg_id = MsgType_PlayerData;
  NetworkUserInfo data;
  bool updateDataOnly = false;  // true: only updates the profile; false: introduces the player for a new match
  std::string version;          // version of the sender's game
};
SCENE_RECORD(Msg_PlayerData, msg_id, data, updateDataOnly, version)
