// Runs a LAN match, except for the battle itself. Every second, both devices send each other their state and their
// player's number of shells. After the match, the players can agree on a rematch, with the same characters or new ones.
// Each match costs each player one shell.
#pragma once
#include <optional>

#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/lan/lan_peer_watch.h"

struct RPCFunctionsMessage;

class LanPlaySceneManager : public Component {
public:
  enum function : int {
    Ping = 9,
    ChangeScene = 10,
    AskForRematchFunction = 20,
    AskForCharacterScreenFunction = 21,
    ForceShellCheck = 28,
    FinalScore = 32,  // 30 and 31 are used by RingPeer::function
  };
  enum : int { CharacterSelectScene = 0, PlayScene = 1 };

  static inline Global<Ref<LanPlaySceneManager>> instance;

  void sendFunctionRPC(function number, const std::vector<int>& integers = {}, const std::string& text = {});
  void AskForRematch();
  void AskForCharacterScreen() { Ask(hasAskedForCharacterSelect, AskForCharacterScreenFunction); }
  void GotoRematch() { Go(PlayScene); }
  void GotoCharacterSelect() { Go(CharacterSelectScene); }
  void GotoLobby();
  bool shellCheck(bool promptOtherSide);  // false if a player has no shell left; then shows who it is
  bool EndAfterDisconnect();              // false if the match has no result because this player wasn't ahead

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void OnMessage(int id, const std::string& payload);
  void revieveFunctionRPC(const RPCFunctionsMessage& message);
  void SendProgress();
  void HandlePing(int state, int shells);
  void Ask(bool& asked, function number);
  void Go(int scene);

  LanPeerWatch watch{20};
  bool hasAskedForRematch = false, hasAskedForCharacterSelect = false;
  std::optional<int> nextSceneId;  // set on the host when both players have agreed on the next scene

  SCENE_COMPONENT(LanPlaySceneManager, Component)
};
