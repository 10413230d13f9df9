// The battle's large announcements: optional nodes of the scene, each with an animation on a child node. The battle's
// scene sets them as fields of View_Core.
#pragma once
#include "engine/core/node.h"

class View_Announcements {
public:
  struct Texts {
    Ref<Node> ready, go, over, won, lost;
    Ref<Node> attackCounter;  // shown during `go`
  };
  Texts AnnouncementsForMode() const;  // the texts for this kind of battle

  Ref<Node> animText_GameOn;                  // the count-in lasts at least as long as its animation
  Ref<Node> animText_MatchConclusionPartOne;  // why the match has ended
  Ref<Node> RozAzOr_AnimText_NotOverYet;

protected:
  Ref<Node> animText_AreYouReady, animText_MatchConclusionPartTwo;
  Ref<Node> animTextPuzzleThisIsAPuzzle, animTextPuzzleTryAndSolveIt, animTextPuzzleOutofBubbles,
      animTextPuzzleYouCracked, animTextAttackCounter;
  Ref<Node> animExBattleRealDeal, animExBattleDoNotBackDown, animExBattleDefeated, animExBattleVictory;
  Ref<Node> RozAzOr_AnimText_RozAzOr, RozAzOr_AnimText_Go, RozAzOr_AnimText_Destroyed;
};

void Show(const Ref<Node>& announcement, bool on = true);
float LengthOf(const Ref<Node>& announcement);  // length of its animation in seconds; 0 if there is none
