// A player as an opponent sees them. Travels as JSON, fields in this order.
#pragma once
#include "game/battle_model/model/player_buff.h"
#include "game/player_data/player_rank.h"
#include "server/protocol/flag.h"

struct NetworkUserInfo {
  std::string userName;
  int playerPoint = 0;
  Flag flag = Flag::NAFlag;
  PlayerRank currentCharacterRank = PlayerRank::NARank;
  int currentCharacterBP = 0;
  int avatarID = 0, titleID = 0;  // packed with their characters
  int battleGridID = 0, switcherID = 0, musicID = 0, stageID = 0, bubbleID = 0, enhancerID = 0;
  int win = 0, lose = 0, draw = 0;
  int allTimeHighScore = 0;
  Model::PlayerBuff buff;                   // for games that still believe it
  std::vector<int> battleGrids, switchers;  // all that are theirs and bring an advantage

  std::string ToJSON() const;
  static NetworkUserInfo FromJSON(const std::string& text);  // throws when it is none
};
SCENE_RECORD(NetworkUserInfo, userName, playerPoint, flag, currentCharacterRank, currentCharacterBP, avatarID, titleID,
             battleGridID, switcherID, musicID, stageID, bubbleID, enhancerID, win, lose, draw, allTimeHighScore, buff,
             battleGrids, switchers)

class CloudOpponent {  // the present one; somebody made up until there is one
public:
  static NetworkUserInfo& current();
  static void SetCurrent(NetworkUserInfo opponent);
  static void Forget();
};
