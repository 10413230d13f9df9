// Lets the player choose a game server before signing in or up. Also contains the label with the chosen server's name.
#pragma once
#include <optional>

#include "engine/ui/toggle.h"
#include "game/foundation/dynamic_panel.h"
#include "game/network/game_server_info.h"

class FontResponser;
class Group;
class ServerSelectionItemUI;

class ServerSelectionPanel : public DynamicUISingleton<ServerSelectionPanel> {
public:
  // After the choice, opens the scene "SignIn" if `isLoginMode` is true, otherwise "SignUp".
  static void Show(bool isLoginMode);

  void OnSelectServer(const GameServerInfo& server);
  void SetSelectionToUser();

  void OnCreate() override;
  void PlayShowAnim() override;  // also fetches the list of servers
  void PlayHideAnim() override;

private:
  void EnableLoginHelperText() { loginText->SetActive(isLoginMode); }
  void InitServerItems();
  void Confirm();

  Ref<ToggleGroup> toggleGroup;
  Ref<Group> fadeCanvasGroup;
  Ref<ServerSelectionItemUI> itemTemplate;  // hidden; copied for each server
  Ref<Button> confirmButton;
  Ref<Node> loadingObj, loginText;
  std::optional<GameServerInfo> selection;
  bool isLoginMode = false;

  SCENE_COMPONENT(ServerSelectionPanel, DynamicUISingleton<ServerSelectionPanel>)
};

class ServerSelectionItemUI : public Component {  // a row of the list
public:
  void Setup(ServerSelectionPanel* panel, const GameServerInfo& gameServerInfo);

  Ref<Toggle> toggle;
  GameServerInfo serverInfo;

private:
  Ref<Label> serverNameText, regionText;
  Ref<FontResponser> serverNameFontResponser;
  Ref<ServerSelectionPanel> serverSelectionPanel;

  SCENE_COMPONENT(ServerSelectionItemUI, Component)
};

class ServerRegionInfo : public Component {  // shows the player's server; without one, the label keeps its text
public:
  enum ServerRegionInfoLocation { Lobby = 0, Player_Profile = 1 };

  void OnEnable() override;

private:
  Ref<Label> m_server;
  Ref<Node> sign;  // hidden while there is no name to show
  ServerRegionInfoLocation m_location = Lobby;

  SCENE_COMPONENT(ServerRegionInfo, Component)
};
SCENE_ENUM(ServerRegionInfo::ServerRegionInfoLocation, Lobby, Player_Profile)
