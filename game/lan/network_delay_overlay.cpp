#include "game/lan/network_delay_overlay.h"

#include "engine/scene/template.h"
#include "engine/ui/label.h"
#include "game/foundation/game_audio.h"
#include "game/lan/network_lobby_end_game_reset.h"
#include "game/lan/network_manager_custom.h"

static Global<Ref<Node>> overlay;

void NetworkDelayOverlay::StartWaiting(const std::string& message) {
  StopWaiting();
  overlay = Ref<Node>(Instantiate("DynamicUI/NetworkDelayOverlay"));
  overlay->Find("Sheet/Words")->Get<Label>()->text = message;
}

void NetworkDelayOverlay::StopWaiting() {
  if (auto shown = overlay.value.Get()) Destroy(shown);
  overlay = Ref<Node>();
}

bool NetworkDelayOverlay::IsWaiting() {
  if (!NetworkManager_Custom::IsNetwork()) StopWaiting();
  return bool(overlay.value);
}

void NetworkDelayOverlay::Leave() {
  GameAudio::PlayButtonSound();
  NetworkLobby_EndGameReset::LeaveMatch();
}

SCENE_NAMES(NetworkDelayOverlay, Leave)
