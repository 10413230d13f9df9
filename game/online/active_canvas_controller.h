// Opens the parts of the internet lobby by name. For players of a partner platform, a button opens the gem lobby:
// matches for gems, without battle bonuses.
#pragma once
#include <map>

#include "engine/core/component.h"
#include "engine/core/global.h"

class ActiveCanvasController : public Component {
public:
  static inline Global<std::string> ActiveCanvas{"LobbyMainUI"};  // the part that was shown last
  static inline Global<bool> isCryptoPublicLobby{false};  // true: the lobby opens with the search for gem matches

  static ActiveCanvasController* Instance();  // null outside the lobby
  static void EnterGemLobby();
  static void LeaveGemLobby();

  static Node* GetCanvasByName(const std::string& name);  // LobbyMainUI if there is no part of this name

  // Shows the lobby's main page. For players of a partner platform, also opens a panel over it: in the gem lobby the
  // search for a match, otherwise the choice between the kinds of matches.
  void ShowLobby();
  void ShowPublicLobby();   // the search for a ranked match
  void ShowPrivateLobby();  // private matches between friends

  void OnStart() override;
  void OnDestroy() override;

private:
  std::map<std::string, Ref<Node>> m_canvasMap;
  Ref<Node> gemLobbyButton, gemCount;

  SCENE_COMPONENT(ActiveCanvasController, Component)
};

class ActiveCanvasSetter : public Component {  // on a part of the lobby: saves its name when it is shown
public:
  void OnEnable() override { ActiveCanvasController::ActiveCanvas = node->name; }

  SCENE_COMPONENT(ActiveCanvasSetter, Component)
};
