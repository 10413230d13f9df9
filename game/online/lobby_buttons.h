// Small parts of the internet lobby.
#pragma once
#include "engine/ui/button.h"
#include "game/online/mvc_multiplayer_manager_new_lobby.h"

class FindPublicMatch : public Component {  // two buttons: opponents of the same skill, or any
public:
  void OnEnable() override;
  void OnFrame() override;  // one may choose on another sheet, too

private:
  using Lobby = MVC_Multiplayer_Manager_NewLobby;
  void ClickAllSkill();
  void ClickMySkill();

  Lobby::SkillType m_currentSkillType = Lobby::MySkill;
  Ref<Button> m_allSkillButton, m_mySkillButton;
  Ref<Picture> m_skillTypeActive, m_skillTypeInActive;

  SCENE_COMPONENT(FindPublicMatch, Component)
};

class LobbyBackButton : public Component {  // closes a sheet; the lobby stands behind it
public:
  void Click();
  void OnEnable() override { Listen(node->Get<Button>()->click, &LobbyBackButton::Click); }

private:
  Ref<Node> toBeDisabled;

  SCENE_COMPONENT(LobbyBackButton, Component)
};

class HostVOSKMatch : public Component {  // whoever is led here by a league's link needs no button
public:
  void OnEnable() override { Start(&HostVOSKMatch::Host); }

private:
  Routine Host();

  SCENE_COMPONENT(HostVOSKMatch, Component)
};
