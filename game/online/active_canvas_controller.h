// Opens the parts of the internet lobby, which it knows by name. Where a partner keeps gems, a button there leads to
// matches for them: these have a lobby of their own, with its purse and without any battle bonus.
#pragma once
#include <map>

#include "engine/core/component.h"
#include "engine/core/global.h"

class ActiveCanvasController : public Component {
public:
  static inline Global<std::string> ActiveCanvas{"LobbyMainUI"};  // the part that was shown last
  static inline Global<bool> isCryptoPublicLobby{false};  // the lobby opens with the sheet that finds a match for gems

  static ActiveCanvasController* Instance();  // null outside the lobby
  static void EnterGems();
  static void LeaveGems();

  static Node* GetCanvasByName(const std::string& name);  // the first one when there is none

  void ShowLobby();         // where a partner keeps gems: what does one play for?
  void ShowPublicLobby();   // finds a match
  void ShowPrivateLobby();  // where friends meet

  void OnStart() override;
  void OnDestroy() override;

private:
  std::map<std::string, Ref<Node>> m_canvasMap;
  Ref<Node> entry, gems;

  SCENE_COMPONENT(ActiveCanvasController, Component)
};

class ActiveCanvasSetter : public Component {  // on a part of the lobby: remembers that it was shown
public:
  void OnEnable() override { ActiveCanvasController::ActiveCanvas = node->name; }

  SCENE_COMPONENT(ActiveCanvasSetter, Component)
};
