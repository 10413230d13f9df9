#include "game/online/active_canvas_controller.h"

#include "game/battle_model/model/player_buff.h"
#include "game/economy/currency/zorp_client_user.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/character_global_info.h"
#include "game/online/network_ui_controller.h"
#include "game/online/partner_lobbies.h"

static Global<Ref<ActiveCanvasController>> instance;
static bool IsGemLobby() { return Character_GlobalInfo::isCryptoZORPMode; }
static bool isCryptoMode() { return ZORPClientUser::Exists() || IsGemLobby(); }

ActiveCanvasController* ActiveCanvasController::Instance() { return instance.value.Get(); }

// ---- The lobby opens

void ActiveCanvasController::OnStart() {
  instance = Ref(this);
  gemLobbyButton->SetActive(isCryptoMode());
  gemCount->SetActive(IsGemLobby());
  if (IsGemLobby()) ZORPUser::current().GetUserProfile();  // updates the player's gems after a match
  if (std::exchange(*isCryptoPublicLobby, false)) PublicLobbyCorvessa::Show();
  if (Character_GlobalInfo::isVOSKMode) GetCanvasByName("PrivateLobbyVOSK")->SetActive(true);
}

void ActiveCanvasController::OnDestroy() { Model::PlayerBuff::enable = true; }

static void ReopenLobby(bool forGems) {
  Character_GlobalInfo::isCryptoZORPMode = forGems;
  ActiveCanvasController::isCryptoPublicLobby = forGems;
  AsyncSceneLoader::Load("NetworkLobbyNew");
}
void ActiveCanvasController::EnterGemLobby() { ReopenLobby(true); }
void ActiveCanvasController::LeaveGemLobby() { ReopenLobby(false); }

// ---- Opening parts of the lobby

Node* ActiveCanvasController::GetCanvasByName(const std::string& name) {
  auto& canvases = instance->m_canvasMap;
  auto found = canvases.find(name);
  return (found == canvases.end() ? canvases.begin() : found)->second.Get();
}

void ActiveCanvasController::ShowLobby() {
  GetCanvasByName("LobbyMainUI")->SetActive(true);
  if (IsGemLobby()) PrivateLobbyQJP::Show();
  else if (isCryptoMode()) NetworkLobbyCorvessa::Show();
}

void ActiveCanvasController::ShowPublicLobby() { NetworkUIController::SelectMenu(NetworkUIController::Ranked); }

void ActiveCanvasController::ShowPrivateLobby() { GetCanvasByName("PrivateLobby")->SetActive(true); }

SCENE_NAMES(ActiveCanvasController, m_canvasMap, gemLobbyButton, gemCount, ShowLobby)
SCENE_NAMES(ActiveCanvasSetter)
