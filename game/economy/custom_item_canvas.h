// Looks: all boards, switchers and bubble sets, what each brings in battle, and how to buy and wear it.
#pragma once
#include <memory>

#include "engine/core/component.h"
#include "game/economy/custom_item_groups.h"

class CustomItemInfoPanel;
class CustomItemSelectGrid;

class CustomItemCanvas : public Component {
public:
  void SetupBattleGrid(bool on);  // what the tabs call
  void SetupSwitcher(bool on);
  void SetupBubble(bool on);
  void OnEquip();
  void OnPurchased();
  void RebuildItems();  // what a membership lends may have changed

  void OnStart() override;
  void OnFrame() override;

private:
  void Setup(std::unique_ptr<CustomItemGroupBase> group);
  std::vector<int> GetSortedList() const;  // the player's own first, and the finest of each
  void OnItemSelect(int id);
  void Refresh();

  std::unique_ptr<CustomItemGroupBase> itemGroup;
  int selectItemId = 0;
  bool savedVIPState = false;

  Ref<CustomItemSelectGrid> selectGrid;
  Ref<CustomItemInfoPanel> itemInfoPanel;

  SCENE_COMPONENT(CustomItemCanvas, Component)
};
