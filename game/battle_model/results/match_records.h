// What the player's records remember of a battle: shots and combos while it runs, then progress, ranks and rewards.
// They change in two steps: at once when the match is decided, and again when the last points have landed.
#pragma once
#include "game/battle_model/model/model_surroundings.h"

class Match_Records : public Model::Model_Records {
public:
  void BubbleShot(Model::BubbleTypes type) override;
  void InkShot() override;
  void StunBroken() override;
  void ComboPopped(Model::HitComboType combo, int popTotal) override;
  void TechniqueShown(Model::Techniques technique) override;
  void PowerBallReturned(Model::BubbleTypes type) override;
  void InkedByOpponent() override;
  void InkedOpponent() override;
  void ResultSet(Model::Model_Core& model) override;
  void MatchConcluded(Model::Model_Core& model) override;

  void BeforePostMatch(Model::Model_Core& model);  // the finisher is over and all points count
  void MatchLeft(Model::Model_Core& model);        // with or without having been settled

  bool classic = false;  // the other rules decide

private:
  bool leagueWaits = false;  // for the last points
};
