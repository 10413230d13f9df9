// Watches over the other device of a match in one house: how far it is, and whether it is still there. Both say so
// every second. While this one is ahead, or hears nothing, a sheet covers the match; after a long silence it is over.
#pragma once

class LanPeerWatch {
public:
  explicit LanPeerWatch(float givesUpAfter) : givesUpAfter(givesUpAfter) {}

  int ownState = 0, otherState = 0;
  bool forceWait = false;  // the sheet stays: an answer is awaited

  void SetState(int state);  // told at once
  void TellSoon() { untilPing = 0; }
  void Heard();

  // Once a frame, in real time. True when it is time to tell the other side how far this one is.
  bool Step(float seconds, bool mayCover);

private:
  const float givesUpAfter;
  float untilSilent = 0;  // seconds until the other side counts as silent; below 0, since then
  float behindFor = 0;    // it may lag for a moment
  float untilPing = 0;
};
