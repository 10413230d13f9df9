// Small parts of the internet lobby.
#pragma once
#include "engine/ui/button.h"
#include "game/online/mvc_multiplayer_manager_new_lobby.h"

class FindPublicMatch : public Component {  // the switch between opponents of similar skill and of any skill
public:
  void OnEnable() override;
  void OnFrame() override;  // the choice can also change on another panel

private:
  using Lobby = MVC_Multiplayer_Manager_NewLobby;
  void ClickAllSkill();
  void ClickMySkill();

  Lobby::SkillType m_currentSkillType = Lobby::MySkill;
  Ref<Button> m_allSkillButton, m_mySkillButton;
  Ref<Picture> m_skillTypeActive, m_skillTypeInActive;

  SCENE_COMPONENT(FindPublicMatch, Component)
};

class LobbyBackButton : public Component {  // closes a panel that covers the lobby
public:
  void Click();
  void OnEnable() override { Listen(node->Get<Button>()->click, &LobbyBackButton::Click); }

private:
  Ref<Node> toBeDisabled;

  SCENE_COMPONENT(LobbyBackButton, Component)
};

class HostVOSKMatch : public Component {  // hosts a league match without a button, as soon as its panel opens
public:
  void OnEnable() override { Start(&HostVOSKMatch::Host); }

private:
  Routine Host();

  SCENE_COMPONENT(HostVOSKMatch, Component)
};
