// The chosen look, large: what it is and brings, how to get it and put it on, and the next better membership.
#pragma once
#include "game/economy/custom_item_panels.h"
#include "game/economy/shop_buy_button.h"

class SoftCurrencyBuyButton;

class CustomItemVIPBuyButton : public ShopBuyButton {  // sells a membership that lends looks
public:
  void SetupVIPPurchase(int itsLevel);

protected:
  void OnPurchaseSuccess(IAPItemIds) override;

private:
  int level = 0;
  Ref<Image> vipIconImg;

  SCENE_COMPONENT(CustomItemVIPBuyButton, ShopBuyButton)
};

class CustomItemButtonGroup : public Component {
public:
  void Refresh(const CustomItemGroupBase& group, int id);

private:
  void RefreshVipOffer(const CustomItemGroupBase& group, int id);

  Ref<Button> equipButton;
  Ref<SoftCurrencyBuyButton> currencyBuyButton;
  Ref<CustomItemVIPBuyButton> vipBuyButton;  // of the membership that would lend it
  Ref<Label> vipPromo;

  SCENE_COMPONENT(CustomItemButtonGroup, Component)
};

class CustomItemInfoPanel : public Component {
public:
  Ref<CustomItemPreview> preview;

  void Refresh(const CustomItemGroupBase& group, int id);

private:
  void SetupTopVipButton();

  Ref<Label> itemName;
  Ref<Node> stars;
  Ref<CustomItemBattleBonusInfoPanel> battleBonusInfoPanel;
  Ref<CustomItemButtonGroup> buttonGroup;
  Ref<Label> daysLeft;  // of the membership that runs
  Ref<Node> moveUp;     // to the next better one
  Ref<CustomItemVIPBuyButton> topVipBuyButton;

  SCENE_COMPONENT(CustomItemInfoPanel, Component)
};
