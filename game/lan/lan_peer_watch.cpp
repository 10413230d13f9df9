#include "game/lan/lan_peer_watch.h"

#include "game/lan/network_delay_overlay.h"
#include "game/lan/network_manager_custom.h"

static constexpr float silentAfter = 2, mayLag = 0.5f, secondsBetweenPings = 1;

void LanPeerWatch::SetState(int state) {
  ownState = state;
  TellSoon();
}

void LanPeerWatch::Heard() { untilSilent = silentAfter; }

static void CoverMatch(bool covered) {
  if (covered == NetworkDelayOverlay::IsWaiting()) return;
  covered ? NetworkDelayOverlay::StartWaiting("LK.Lan.Silent") : NetworkDelayOverlay::StopWaiting();
}

bool LanPeerWatch::Step(float seconds, bool mayCover) {
  untilSilent -= seconds;
  if (untilSilent < -givesUpAfter) {
    HouseLink().LoseOther("Haven't seen other player for too long, aborting");
    return false;
  }
  behindFor = otherState < ownState ? behindFor + seconds : 0;
  CoverMatch(mayCover && (untilSilent < 0 || behindFor > mayLag || forceWait));
  untilPing -= seconds;
  if (untilPing >= 0) return false;
  untilPing += secondsBetweenPings;
  return true;
}
