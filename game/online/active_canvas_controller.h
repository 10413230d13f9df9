// Opens the parts of the internet lobby. Where a partner keeps gems, a button there leads to matches for them: these
// have a lobby of their own, with its purse and without any battle bonus.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"

class ActiveCanvasController : public Component {
public:
  static inline Global<bool> isCryptoPublicLobby{false};  // the lobby opens with the sheet that finds a match for gems

  static ActiveCanvasController* Instance();  // null outside the lobby
  static void EnterGems();
  static void LeaveGems();

  void ShowLobby();         // what does one play for?
  void ShowPublicLobby();   // finds a match
  void ShowPrivateLobby();  // where friends meet

  void OnStart() override;
  void OnDestroy() override;

private:
  Ref<Node> entry, gems;

  SCENE_COMPONENT(ActiveCanvasController, Component)
};
