// The leaderboards in the cloud, one for each kind of score, region and character: the player's entries are written
// after ranked matches, and one board at a time is read.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "game/foundation/character_name_id.h"
#include "game/player_data/player_rank.h"
#include "server/protocol/flag.h"

enum class LeaderboardScoreType { BP, SCORE, PP };
SCENE_ENUM(LeaderboardScoreType, BP, SCORE, PP)

struct LeaderboardType {
  LeaderboardScoreType scoreType{};
  PlayerRegion region{};
  CharacterNameID character = CharacterNameID::UNKNOWN;  // UNKNOWN: the best of each player, whoever they played
  bool isVaid() const { return character != CharacterNameID::UNKNOWN; }
  bool operator==(const LeaderboardType&) const = default;
};

struct LeaderBoardItemData {
  int leaderboardPlacing = 0;  // for the screens to fill
  PlayerRank rank = PlayerRank::D;
  std::string username = "NA";
  CharacterNameID character = CharacterNameID::UNKNOWN;
  Flag flag = Flag::NewZealand;
  int64_t score = 0;
  std::string UID;
};

class FirebaseDB_Leaderboards {
public:
  using OnFinish = std::function<void(bool success, const std::string& message)>;
  // Highest score first. Not complete: another board is being read, or the cloud can't be reached.
  using OnRead = std::function<void(bool iscomplete, const std::vector<LeaderBoardItemData>& rows)>;

  // Both answer once, on the main thread.
  static void SubmitScore(LeaderboardScoreType scoreType, CharacterNameID character, int score, OnFinish onFinish = {});
  static void GetLeaderboardFromServer(const LeaderboardType& type, int maxScore, OnRead onRead);  // 0: however high
};
