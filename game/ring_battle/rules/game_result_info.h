// How a match of the ring battle ended.
#pragma once

struct GameResultInfo {
  enum class GameResult { PLAYER_1_WIN, PLAYER_2_WIN, DRAW };
  struct PlayerData {
    int remainBallCount = 0;
  };
  GameResult result = GameResult::DRAW;
  PlayerData player1Data, player2Data;
};
