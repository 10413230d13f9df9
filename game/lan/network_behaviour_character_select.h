// Two devices in one house choose their fighters: what one player touches shows on the other's right side. When both
// have confirmed, the gates close.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/foundation/character_name_id.h"
#include "game/lan/lan_peer_watch.h"
#include "game/lan/lan_player_card.h"

class NetworkBehaviour_CharacterSelect : public Component {
public:
  static inline Global<Ref<NetworkBehaviour_CharacterSelect>> instance;  // null in local play

  enum : int { Running = 1, SettingUp = 2, Choosing = 3, Leaving = 99 };  // how far a side is
  int thisPlayerState() const { return watch.ownState; }
  void SetThisPlayerState(int state);
  int otherPlayerState() const { return watch.otherState; }

  void SendCharacterSelectMessage(CharacterNameID character);
  void SendCharacterReadyMessage(CharacterNameID character);
  void SendSceneLoadedMessage();

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

private:
  void OnMessage(int id, const std::string& payload);
  void ReceivedCharacter(CharacterNameID character);
  void SendPings();
  Routine TellChoice(CharacterNameID character);
  Routine HandOver();

  Ref<LanPlayerCard> own, other;
  LanPeerWatch watch{10};
  bool localPlayerReady = false, otherPlayerReady = false, startedEndSequence = false;
  bool localPlayerSceneReady = false, otherPlayerSceneReady = false;

  SCENE_COMPONENT(NetworkBehaviour_CharacterSelect, Component)
};
