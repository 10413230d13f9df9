// What two players tell each other in a match, over the link of two devices in one house.
#pragma once
#include "game/online/controller_network_nf.h"

class LanMatchChannel : public Controller_Network_NF {
public:
  void BeginMatch();  // both sides' characters are settled, nothing of the last match counts any more

  bool IsConnected() const override;
  void OnEnable() override;

protected:
  void Transmit(const std::string& text) override;
  bool OpponentIsThere() const override;

private:
  void OnLanMessage(int id, const std::string& payload);

  SCENE_COMPONENT(LanMatchChannel, Controller_Network_NF)
};
