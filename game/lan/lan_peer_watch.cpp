#include "game/lan/lan_peer_watch.h"

#include "game/lan/network_delay_overlay.h"
#include "game/lan/network_manager_custom.h"

static constexpr float showOverlayAfter = 2, longestLag = 0.5f, pingInterval = 1;

void LanPeerWatch::SetState(int state) {
  ownState = state;
  PingNow();
}

void LanPeerWatch::OnMessageReceived() { untilOverlay = showOverlayAfter; }

static void ShowOverlay(bool covered) {
  if (covered == NetworkDelayOverlay::IsWaiting()) return;
  covered ? NetworkDelayOverlay::StartWaiting("LK.Lan.Silent") : NetworkDelayOverlay::StopWaiting();
}

bool LanPeerWatch::Step(float seconds, bool mayCover) {
  untilOverlay -= seconds;
  if (untilOverlay < -timeout) {
    LanConnection().HandleDisconnect("Haven't seen other player in " + std::to_string(int(timeout)) +
                                     " seconds, aborting");
    return false;
  }
  lag = otherState < ownState ? lag + seconds : 0;
  ShowOverlay(mayCover && (untilOverlay < 0 || lag > longestLag || forceWait));
  untilPing -= seconds;
  if (untilPing >= 0) return false;
  untilPing += pingInterval;
  return true;
}
