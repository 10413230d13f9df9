// Another kind of battle on the same screen. Its rules play the match and write into the model what there is to see;
// once somebody has won the model goes on by itself, so that endings, records and results are the same for all.
// A scene that holds such a component is played by it.
#pragma once
#include <optional>

#include "engine/core/component.h"
#include "game/battle_model/model/aim_target.h"

namespace Model {
class Model_Core;
struct MatchSetup;
}  // namespace Model

class MatchRules : public Component {
public:
  virtual void SetUp(Model::Model_Core& match, const Model::MatchSetup& setup) = 0;  // both sides are dressed already
  virtual void Step(Model::Model_Core& match) = 0;                                   // in place of the model's own
  virtual void Leave() = 0;                     // the match is given up: what was lent goes back
  virtual bool Counts() const { return true; }  // the player's records hear of it
  // Of a finger that was drawn up by so many pixels. None: its height on the screen counts.
  virtual std::optional<Model::AimTarget> AimFor(float drag) const { return {}; }
};
