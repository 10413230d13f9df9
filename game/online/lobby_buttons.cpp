#include "game/online/lobby_buttons.h"

#include "engine/ui/image.h"
#include "game/online/multiplayer_connector.h"

void FindPublicMatch::OnEnable() {
  Listen(m_allSkillButton->click, &FindPublicMatch::ClickAllSkill);
  Listen(m_mySkillButton->click, &FindPublicMatch::ClickMySkill);
  OnFrame();
}

void FindPublicMatch::ClickAllSkill() { MultiplayerConnector::Lobby().ClickSkillType(Lobby::AllSkill); }
void FindPublicMatch::ClickMySkill() { MultiplayerConnector::Lobby().ClickSkillType(Lobby::MySkill); }

void FindPublicMatch::OnFrame() {
  m_currentSkillType = Lobby::m_skillType();
  for (auto [button, its] : {std::pair{m_allSkillButton, Lobby::AllSkill}, {m_mySkillButton, Lobby::MySkill}})
    button->node->Get<Image>()->picture = its == m_currentSkillType ? m_skillTypeActive : m_skillTypeInActive;
}

void LobbyBackButton::Click() { toBeDisabled->SetActive(false); }

Routine HostVOSKMatch::Host() {
  for (int steps = 0; steps < 2; steps++) co_await FixedStep{};
  MultiplayerConnector::Lobby().Click_HostPrivateMatch();
}

SCENE_NAMES(FindPublicMatch, m_allSkillButton, m_mySkillButton, m_skillTypeActive, m_skillTypeInActive)
SCENE_NAMES(LobbyBackButton, toBeDisabled, Click)
SCENE_NAMES(HostVOSKMatch)
