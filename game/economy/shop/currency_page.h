// The shop's page for pearls and shells, and a card that sells any product of the store.
#pragma once
#include "engine/core/global.h"
#include "engine/ui/toggle.h"
#include "game/economy/purchases/shop_buy_button.h"

class ProductCard : public Component {
public:
  void OnStart() override;

private:
  IAPItemIds product{};
  Ref<Label> productName;
  Ref<Image> picture;
  Ref<ShopBuyButton> buyButton;

  SCENE_COMPONENT(ProductCard, Component)
};

class sceneGetPearl : public Component {
public:
  static inline Global<bool> showShellPanelAsDefault{false};  // true: the page opens with the shells next time

  void OnStart() override;

private:
  Ref<Toggle> pearlToggle, shellToggle;

  SCENE_COMPONENT(sceneGetPearl, Component)
};
