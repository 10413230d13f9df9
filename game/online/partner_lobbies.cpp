#include "game/online/partner_lobbies.h"

#include "engine/app/notices.h"
#include "game/economy/currency/zorp_client_user.h"
#include "game/economy/stakes/public_wager_data.h"
#include "game/foundation/character_global_info.h"
#include "game/online/active_canvas_controller.h"
#include "game/online/multiplayer_connector.h"
#include "game/online/mvc_multiplayer_manager_new_lobby.h"
#include "game/online/qj_platform_mode.h"

void NetworkLobbyCorvessa::PrizedLobbyClicked() {
  Close();
  QJPlatformMode::Show();
}

void NetworkLobbyCorvessa::PublicLobbyClicked() {
  Close();
  ActiveCanvasController::Instance()->ShowPublicLobby();
}

void NetworkLobbyCorvessa::PrivateLobbyClicked() {
  Close();
  ActiveCanvasController::Instance()->ShowPrivateLobby();
}

void NetworkLobbyCorvessa::PrivateLobbyVOSKClicked() {
  Close();
  ActiveCanvasController::GetCanvasByName("PrivateLobbyVOSK")->SetActive(true);
}

void NetworkLobbyCorvessa::OnStart() {
  if (Character_GlobalInfo::isVOSKMode) PrivateLobbyVOSKClicked();
}

void GemLobby::OnEnable() {
  PopupPanel::OnEnable();
  anybody->SetSilently(MVC_Multiplayer_Manager_NewLobby::m_skillType() == MVC_Multiplayer_Manager_NewLobby::AllSkill);
  FetchGems();
  Listen(appNotices->resumed, &GemLobby::FetchGems);  // players buy gems outside the game
}

void GemLobby::FetchGems() { ZORPUser::current().GetUserProfile(); }

bool GemLobby::CheckForEnoughCurrency() const {
  return PublicWagerData::GetSelectedWagerData().HasUserGotEnoughCurrency();
}

void GemLobby::ClickFindMatch() {
  if (!CheckForEnoughCurrency()) return PublicWagerData::GetSelectedWagerData().OfferCurrency();
  Close();
  MultiplayerConnector::Lobby().Click_FindMatch();
}

void GemLobby::ClickSkillType(bool anybody) {
  MultiplayerConnector::Lobby().ClickSkillType(anybody ? MVC_Multiplayer_Manager_NewLobby::AllSkill
                                                       : MVC_Multiplayer_Manager_NewLobby::MySkill);
}

void GemLobby::LeaveGemLobby() { ActiveCanvasController::LeaveGemLobby(); }

template <class T> static void ShowPopup() {
  static Global<Ref<T>> shown;
  DialogManager::ShowCustomDialog(LoadedPanel(shown)->node);
}
void PublicLobbyCorvessa::Show() { ShowPopup<PublicLobbyCorvessa>(); }
void PrivateLobbyQJP::Show() { ShowPopup<PrivateLobbyQJP>(); }

void PublicLobbyCorvessa::OnEnable() {
  GemLobby::OnEnable();
  Listen(closeButton->click, &GemLobby::LeaveGemLobby);
}

SCENE_NAMES(NetworkLobbyCorvessa, PrizedLobbyClicked, PublicLobbyClicked, PrivateLobbyClicked, PrivateLobbyVOSKClicked)
SCENE_NAMES(GemLobby, anybody, ClickFindMatch, ClickSkillType, LeaveGemLobby)
SCENE_NAMES(PublicLobbyCorvessa)
SCENE_NAMES(PrivateLobbyQJP)
