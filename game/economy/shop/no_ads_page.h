// The shop's page for removing advertisements permanently.
#pragma once
#include "game/economy/purchases/shop_buy_button.h"
#include "game/player_data/user_data_dictionary.h"

class noADS : public Component {
public:
  void Restore();  // grants earlier purchases again

  void OnEnable() override { Listen(*UserDataDictionary::OnOwnedChanged, &noADS::ShowOwned); }
  void OnStart() override;
  void OnDisable() override;

private:
  void ShowOwned();

  Ref<ShopBuyButton> buyButton;
  Ref<Node> gotIt, restoreButton;

  SCENE_COMPONENT(noADS, Component)
};
