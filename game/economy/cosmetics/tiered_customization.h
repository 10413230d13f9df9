// Cosmetic items, one tier at a time. Touching an owned item equips it; touching a locked item shows its price.
#pragma once
#include <memory>

#include "engine/ui/button.h"
#include "game/economy/cosmetics/custom_item_panels.h"

class CustomItemSelectGrid;
class PurchaseBubble;

class TieredCustomization : public Component {
public:
  void OnLeftClick() { ChangeTier(-1); }
  void OnRightClick() { ChangeTier(1); }

  void OnEnable() override;

protected:
  virtual std::unique_ptr<CustomItemGroupBase> Group() const = 0;

private:
  void ChangeTier(int direction);
  void RebuildTier();
  void OnButtonClicked(int id);
  void OfferItem(int id);
  void Show(int id);
  void Refresh() { Show(shown); }
  void ShowOffer(const CustomItemGroupBase::Item& item, bool locked);

  static constexpr int m_tierCount = 6, shownFirst = 3;
  int m_index = shownFirst;
  int shown = 0;  // the id of the item in the large preview
  std::shared_ptr<CustomItemGroupBase> items;

  Ref<Label> title, itemName;
  Ref<Button> m_left, m_right;
  Ref<Node> m_stars;
  Ref<CustomItemSelectGrid> m_parent;
  Ref<CustomItemPreview> m_preview;
  Ref<CustomItemBattleBonusInfoPanel> bonus;
  Ref<Node> OfferPanel;  // recommends a matching battle enhancer; missing for bubbles
  Ref<Image> m_offerPreview;
  Ref<Label> m_offerDescription;
  Ref<PurchaseBubble> m_purchaseBubble;

  SCENE_COMPONENT(TieredCustomization, Component)
};

class BattleGridCustomization : public TieredCustomization {
  std::unique_ptr<CustomItemGroupBase> Group() const override { return std::make_unique<CustomItemGroupBattleGrid>(); }

  SCENE_COMPONENT(BattleGridCustomization, TieredCustomization)
};

class SwitcherCustomization : public TieredCustomization {
  std::unique_ptr<CustomItemGroupBase> Group() const override { return std::make_unique<CustomItemGroupSwitcher>(); }

  SCENE_COMPONENT(SwitcherCustomization, TieredCustomization)
};

class BubblesCustomization : public TieredCustomization {
  std::unique_ptr<CustomItemGroupBase> Group() const override { return std::make_unique<CustomItemGroupBubbleSets>(); }

  SCENE_COMPONENT(BubblesCustomization, TieredCustomization)
};
