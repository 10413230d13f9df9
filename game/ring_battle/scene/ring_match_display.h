// Shows a classic match on the screen of the standard battle: after each step it copies the state into the model that
// the screen draws, and forwards events. The rules never read this copy, but LineController forwards the players' input
// from it.
#pragma once
#include <map>

#include "game/battle_model/model/match_end_score_card.h"
#include "game/ring_battle/rules/ring_match.h"

namespace Model {
class Model_Bubble;
class Model_Core;
class Model_Player;
}  // namespace Model

class RingMatchDisplay : public Object {
public:
  explicit RingMatchDisplay(Model::RingEvents& events);

  void Start(const Model::RingMatch& match, Model::Model_Core& model);
  void Update();     // call after each step of the match
  void MoveShots();  // call in each frame, to move shots smoothly between two steps

private:
  void CopySide(Model::Model_Player& player);
  void CopyRings(Model::Model_Player& player);
  void CopyScore(Model::Model_Player& player);
  void CopyShots();
  Model::Model_Bubble* BubbleOf(const Model::TargetBall_Parent& shot);  // null after the shot has disappeared

  void OnShot(const Model::TargetBall_Parent& shot);
  void OnBurst(const Model::TargetBall_Parent& shot, Vec2 place);
  void OnPop(const Model::RingPop& pop);
  void OnClosing(Model::Player side);
  void OnStun(Model::RingStun stun);
  void OnMessage(Model::PlayerMessage message);
  void OnDamage(Model::Player who, int pops);
  void OnBonus(Model::Player who, int points, Vec2 place);

  const Model::RingMatch* match = nullptr;
  Model::Model_Core* model = nullptr;
  std::map<Model::Model_Bubble*, int> flying;             // visible shots, with their numbers
  std::array<Model::MatchEndScoreCard, 2> earlierScores;  // from the boss fight's first part, otherwise zero
  float sinceStep = 0;                                    // seconds since the last step
};
