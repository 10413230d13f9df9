#include "game/online/network_ui_casual_menu.h"

#include "game/economy/stakes/level_selection.h"
#include "game/foundation/language_manager.h"
#include "game/online/multiplayer_connector.h"
#include "game/online/mvc_multiplayer_manager_new_lobby.h"
#include "game/online/mvc_network_manager.h"
#include "game/player_data/once.h"
#include "game/tutorial/instruction_pages.h"

void NetworkUI_CasualMenu::OnEnable() {
  Listen(*MVCNetworkManager::OnMatchButtonInteractableChange,
         &NetworkUI_CasualMenu::OnNetworkProcessInteractableChanged);
}

void NetworkUI_CasualMenu::OnShow() {
  OnNetworkProcessInteractableChanged(!NetworkUIController::Instance()->Searching());
  if (auto stakes = FindFirst<LevelSelection>()) stakes->Refresh();
  auto& explained = Once::PVPTutorialPlayed;
  if (explained || m_IsSearchingForOpponent) return;
  explained = true;
  // Other panels may be open when the hub opens this page by itself.
  DialogManager::OpenWhenIdle(this, [] { InstructionCanvas::Show(); });
}

void NetworkUI_CasualMenu::FindMatch() { MultiplayerConnector::Lobby().Click_FindMatch(); }

// ---- The search

void NetworkUI_CasualMenu::AcceptAnybody() { MultiplayerConnector::Lobby().AcceptAnybody(); }

void NetworkUI_CasualMenu::OnNetworkProcessInteractableChanged(bool enable) {
  m_IsSearchingForOpponent = !enable;
  idle->SetActive(enable);
  searching->SetActive(!enable);
  Stop(&NetworkUI_CasualMenu::AnimateFindingMatchText);
  if (!enable) Start(&NetworkUI_CasualMenu::AnimateFindingMatchText);
  else ApplyGradientToMaterial(*m_GradientMaterial);
}

Routine NetworkUI_CasualMenu::AnimateFindingMatchText() {
  const std::string words = LanguageManager::GetText("LK.Lobby.Searching");
  for (size_t dots = 0;; dots = (dots + 1) % 4) {
    findingMatchText->text = words + std::string(dots, '.');
    co_await Seconds{1};
  }
}

void NetworkUI_CasualMenu::OnLateFrame() {
  if (!m_IsSearchingForOpponent) return;
  const auto& lobby = MultiplayerConnector::Lobby();
  acceptAnybodyButton->SetActive(lobby.MayAcceptAnybody());
  nobodySimilar->SetActive(acceptAnybodyButton->Active() && !lobby.search.TakesAnySkill());
  const float share = PingPong(2 * now.time, 1);
  const GradientInformation &calm = m_BackgroundGradient, &bright = m_FindingMatchGradient;
  m_GradientMaterial->SetColor("_Color", Lerp(calm.TopColor, bright.TopColor, share));
  m_GradientMaterial->SetColor("_Color2", Lerp(calm.BottomColor, bright.BottomColor, share));
}

SCENE_NAMES(NetworkUI_CasualMenu, idle, searching, acceptAnybodyButton, nobodySimilar, findingMatchText,
            m_FindingMatchGradient, m_GradientMaterial, FindMatch, AcceptAnybody)
