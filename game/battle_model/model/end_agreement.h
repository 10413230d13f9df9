// How two devices end one match. Each is sure of its own rings only and sees the opponent's shots late, so each tells
// the end as it sees it, with its rings at that moment, and both book what follows from the two words. The match stands
// still for that long. Without an answer the own view counts. Where the server's umpire follows the match he answers
// both, and his word decides.
#pragma once
#include <array>
#include <optional>

#include "game/battle_model/model/board_size.h"
#include "game/battle_model/model/game_result.h"
#include "game/battle_model/model/peer_rings.h"

namespace Model {

class Model_Core;
enum class BubbleTypes;

class End_Agreement {
public:
  explicit End_Agreement(Model_Core& model) : model(model) {}

  void Hear(GameResult result, float gameTime);  // their word, once their rings were put right; NA: not over there
  void Obey(GameResult result, float gameTime);  // the umpire's; NA: it goes on
  void See(GameResult seen, float deltaTime);    // how it looks here, each step
  bool Waits() const { return told != GameResult::NA; }
  void Wait(float deltaTime);
  void Insist();                  // they are gone: an end that was seen here counts
  void Close(GameResult result);  // it is booked here; they hear of it if they haven't

  Peer_Rings theirRings, ownRings{Player::One};

private:
  static constexpr size_t SLOTS =
      Model_Constants::OuterRingSize + Model_Constants::MiddleRingSize + Model_Constants::InnerRingSize;
  struct Word {
    GameResult result;
    float gameTime, age = 0;
    std::array<BubbleTypes, SLOTS> rings{};  // theirs, at that moment: both devices go by them
  };

  bool Believes(const Word& word) const;
  void Doubt(float deltaTime);
  void EndAlone();
  void Settle();
  GameResult Agreed(GameResult here, GameResult there) const;
  GameResult Fair(GameResult result) const;
  void Tell(GameResult result) const;

  Model_Core& model;
  GameResult told = GameResult::NA;        // how it looks here, while their word is awaited
  float patience = 0, untilToldAgain = 0;  // seconds, likewise
  std::optional<Word> theirs;              // that nobody has answered yet
  bool theyKnow = false;                   // how it ends for this device
  int timesDenied = 0;                     // by them, that it is over
  int timesDisbelieved = 0;                // here, likewise
};

}  // namespace Model
