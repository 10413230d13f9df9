// Keeps the last ranked match in the player's record until the player has read how the match ended. The server decides
// the end and sends a `MatchEnd`. A game that missed this message requests it later, also on another device of the
// player. The stake is held until then.
#pragma once
#include <functional>

#include "server/protocol/match_end.h"

class LastRankedMatch {
public:
  enum MatchStates {  // a player who leaves a match pays the same as for a defeat
    MatchState_NA = 0,
    MatchState_Started = 1,  // running, or the player has left it
    MatchState_ConnectionLost = 2,
    MatchState_Crashed = 3,  // ended without anybody's fault
  };
  static MatchStates MatchState();
  static void SetMatchState(MatchStates state);
  struct Outcome {
    MatchStates state = MatchState_NA;
    EndReason reason = EndReason::Unknown;
  };
  // Returns each outcome only once, so that the player reads about it and pays a single time.
  static Outcome TakeOutcome();

  static void BeginMatch();  // from now on, leaving counts as a defeat
  static bool IsUndecided();
  static void ReceiveEnd(const MatchEnd& end);  // call it when the server's message arrives
  static void RequestEnd(std::function<void(bool answered)> done);
  static void CancelMatch();  // call it when this game ends the match itself: nobody loses anything
};
