#include "game/online/lobby_buttons.h"

#include "engine/ui/image.h"
#include "game/online/active_canvas_controller.h"
#include "game/online/multiplayer_connector.h"

void FindPublicMatch::OnEnable() {
  Listen(m_allSkillButton->click, &FindPublicMatch::ClickAllSkill);
  Listen(m_mySkillButton->click, &FindPublicMatch::ClickMySkill);
  ShowChoice();
}

void FindPublicMatch::Choose(Lobby::SkillType type) {
  m_currentSkillType = type;
  MultiplayerConnector::Lobby().ClickSkillType(type);
  ShowChoice();
}

void FindPublicMatch::ShowChoice() {
  for (auto [button, its] : {std::pair{m_allSkillButton, Lobby::AllSkill}, {m_mySkillButton, Lobby::MySkill}})
    button->node->Get<Image>()->picture = its == m_currentSkillType ? m_skillTypeActive : m_skillTypeInActive;
}

void LobbyBackButton::Click() {
  toBeDisabled->SetActive(false);
  ActiveCanvasController::Instance()->ShowLobby();
}

Routine HostVOSKMatch::Host() {
  for (int steps = 0; steps < 2; steps++) co_await FixedStep{};
  MultiplayerConnector::Lobby().Click_HostPrivateMatch();
}

SCENE_NAMES(FindPublicMatch, m_allSkillButton, m_mySkillButton, m_skillTypeActive, m_skillTypeInActive)
SCENE_NAMES(LobbyBackButton, toBeDisabled, Click)
SCENE_NAMES(HostVOSKMatch)
