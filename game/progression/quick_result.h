// After a quick battle a board hangs in place of the title's lettering: who won, and what both had to show for it.
// A touch pulls it up.
#pragma once
#include "engine/ui/label.h"
#include "game/battle_model/results/match_summary.h"

class CharacterAvatarController;

class QuickResult : public Component {
public:
  static inline Global<std::optional<MatchSummary>> untold;  // by the battle, for the next title

  void OnStart() override;

private:
  void Fill(const MatchSummary& match);

  Ref<Node> logo, confetti;
  Ref<Label> outcome, playButton;                     // the second may be missing
  std::vector<Ref<CharacterAvatarController>> faces;  // the player's own first
  std::vector<Ref<Label>> scores, bubbles;

  SCENE_COMPONENT(QuickResult, Component)
};
