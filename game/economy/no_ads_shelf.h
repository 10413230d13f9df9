// The shelf that takes the adverts away, for good.
#pragma once
#include "game/economy/shop_buy_button.h"

class noADS : public Component {
public:
  void Restore();  // what was bought on this device before

  void OnStart() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  Ref<ShopBuyButton> buyButton;
  Ref<Node> gotIt, restoreButton;

  SCENE_COMPONENT(noADS, Component)
};
