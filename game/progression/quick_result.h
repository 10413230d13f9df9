// The end of a battle against the computer, in quick play and practice: who won, what both had to show for it, and
// AGAIN. Who won leaps, who lost weeps and is smaller.
#pragma once
#include "game/progression/adventure_result_panels.h"

class ResultCard;
class ResultFighter;
struct MatchSummary;

class QuickResult : public View_PostMatch<QuickResult> {
public:
  void Close() override;  // to the title

  void OnStart() override;

private:
  void Fill(const MatchSummary& match);
  void PlayEntry();

  Ref<Button> againButton;
  Ref<Node> board, buttons;
  Ref<Label> outcome;
  std::vector<Ref<ResultCard>> cards;  // the player's own first
  std::vector<Ref<ResultFighter>> fighters;

  SCENE_COMPONENT(QuickResult, View_PostMatch<QuickResult>)
};
