// Looks: all boards, switchers and bubble sets, what each brings in battle, and how to buy and wear it.
#pragma once
#include <memory>

#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/economy/custom_item_groups.h"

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
  void RefreshItem(Node* cell, int id) const;
  void RefreshInfo();
  void RefreshPreview();
  void RefreshBonus();
  void RefreshButtons();
  void RefreshVipOffer();
  void RefreshVip();

  std::unique_ptr<CustomItemGroupBase> itemGroup;
  std::vector<int> ids;  // of the cells, in their order
  int selectItemId = 0;
  bool savedVIPState = false;

  Ref<Node> grid;
  Ref<Template> itemTemplate;
  Ref<Label> itemName;
  Ref<Node> preview, stars;
  Ref<Image> single;                   // a board or a switcher
  std::vector<Ref<Image>> bubbleImgs;  // a set, colour by colour
  Ref<Node> bonus, vip;
  Ref<Button> equipButton;
  Ref<SoftCurrencyBuyButton> buyButton;
  Ref<ShopBuyButton> vipBuyButton;  // of the membership that would lend it
  Ref<Label> vipPromo, count;

  SCENE_COMPONENT(CustomItemCanvas, Component)
};
