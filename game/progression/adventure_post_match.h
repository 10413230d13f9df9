// What follows an adventure match: the panel of a win or of a defeat, and the two ways on from there.
#pragma once

class AdventurePostMatch {
public:
  static void Show(bool isPlayerWin);
  static void PlayAgain();        // the same battle, as long as there are mussels
  static void Back();             // to the map; after a win by way of what the story has to tell
  static bool ChooseNextStage();  // false: there is none, or the story goes on first
  static bool TellUntold();       // before a stage of the map: the part that a defeat has put off; false: there is none

  // Each character that beat the boss for good sees the ending once, to its end.
  static bool EndingIsDue();
  static void EndingIsOver();
  static bool EndingWasSeen();  // by anybody
};
