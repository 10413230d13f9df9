// The classic battle of two devices in one house: carries what the two players do from one to the other.
#pragma once
#include <optional>

#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/ring_battle/rules/ring_peer.h"

class NetworkBehaviour_PlayScene : public Component {
public:
  static inline Global<Ref<NetworkBehaviour_PlayScene>> instance;  // null in the other battle

  void Begin();                                                  // the other side's battle stands, too
  bool Receive(int function, const std::vector<int>& integers);  // false: it is nothing that players do

  void OnCreate() override;
  void OnFixedStep() override;

private:
  void OnMessage(int id, const std::string& payload);

  std::optional<Model::RingPeer> peer;

  SCENE_COMPONENT(NetworkBehaviour_PlayScene, Component)
};
