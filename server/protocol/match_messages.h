// The kinds of messages that the two players of a match send each other, as "msg_id" in what they say. The server
// passes them on, and reads some itself.
#pragma once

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
};

constexpr int MayFightState = 7;  // "_state" in MsgType_PlayerState: once both say so the fight begins
