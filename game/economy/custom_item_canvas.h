// Looks: all boards, switchers and bubble sets, what each brings in battle, and how to buy and wear it.
#pragma once
#include <memory>

#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "game/economy/custom_item_panels.h"

class ShopBuyButton;
class SoftCurrencyBuyButton;

class CustomItemCanvas : public Component {
public:
  void SetupBattleGrid(bool on);  // what the tabs call
  void SetupSwitcher(bool on);
  void SetupBubble(bool on);
  void OnEquip();

  void OnStart() override { SetupBattleGrid(true); }
  void OnFrame() override;

private:
  void Setup(std::unique_ptr<CustomItemGroupBase> group);
  std::vector<int> GetSortedList() const;  // the player's own first, and the finest of each
  void RebuildItems();
  void OnItemSelect(int id);
  void OnPurchased();

  void Refresh();
  void RefreshInfo();
  void RefreshButtons();
  void RefreshVipOffer();
  void RefreshMembership();
  void SetupVIPPurchase(ShopBuyButton& button, int level);

  std::unique_ptr<CustomItemGroupBase> itemGroup;
  std::vector<int> ids;  // of the cells, in their order
  int selectItemId = 0;
  bool savedVIPState = false;

  Ref<Node> grid, stars;
  Ref<Template> itemTemplate;
  Ref<Label> itemName, count;
  Ref<CustomItemPreview> preview;
  Ref<CustomItemBattleBonusInfoPanel> battleBonusInfoPanel;
  Ref<Button> equipButton;
  Ref<SoftCurrencyBuyButton> buyButton;
  Ref<ShopBuyButton> vipBuyButton;  // of the membership that would lend it
  Ref<Label> vipPromo;
  Ref<Label> daysLeft;  // of the one that runs
  Ref<Node> moveUp;     // to the next better one
  Ref<Image> nextMedal;
  Ref<ShopBuyButton> topVipBuyButton;

  SCENE_COMPONENT(CustomItemCanvas, Component)
};
