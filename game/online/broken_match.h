// Who pays for a ranked match that broke off: whoever left it, or had no line. Only the server can tell, and tells both
// the same; for a match that it did not outlive itself nobody pays. It is asked until it answers, if need be in a later
// lobby, and the stake waits for that long. All of this stands in the player's record: who goes on at another device
// settles it there.
#pragma once
#include <functional>

class BrokenMatch {
public:
  enum MatchStates {  // of the last ranked match, so that leaving one costs what losing it does
    MatchState_NA = 0,
    MatchState_Started = 1,  // it runs, or the player has left it
    MatchState_ConnectionLost = 2,
    MatchState_Crashed = 3,  // by nobody's fault
  };
  static MatchStates MatchState();
  static void SetMatchState(MatchStates state);

  static void BeginMatch();  // whoever leaves from now on pays
  static bool IsUndecided();
  static void AskWhoPays(std::function<void(bool answered)> done);
  static void CallOff();  // by the game itself: nobody pays
};
