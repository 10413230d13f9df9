// Watches the opponent's device in a LAN match. Each device sends its state, a number that rises with each step of the
// match, every second. An overlay covers the match while the opponent's number is lower than this device's, or when no
// message has arrived for two seconds. If none arrives for another `timeout` seconds, the match ends.
#pragma once

class LanPeerWatch {
public:
  explicit LanPeerWatch(float timeout) : timeout(timeout) {}

  int ownState = 0, otherState = 0;
  bool forceWait = false;  // true: shows the overlay while the player waits for an answer about a rematch

  void SetState(int state);  // the next Step returns true, so that the state is sent at once
  void PingNow() { untilPing = 0; }
  void OnMessageReceived();

  // Call it once a frame, with the real time since the last call. `mayCover`: the overlay may be shown now. Returns
  // true when this device's state has to be sent.
  bool Step(float seconds, bool mayCover);

private:
  const float timeout;
  float untilOverlay = 0;  // seconds until the overlay is shown; negative: seconds since then
  float lag = 0;           // seconds for which the opponent's state has been lower than this device's
  float untilPing = 0;
};
