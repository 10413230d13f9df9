// A look wherever it is shown: as one of many, large, and with what it brings in battle.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/economy/custom_item_groups.h"

class CustomItemSelectGridItem : public Component {  // its price, or that it is the player's, lent or worn
public:
  void Setup(const CustomItemGroupBase& group, int id, bool chosen);

private:
  void ShowWords(const CustomItemGroupBase& group, int id, bool borrowed);

  Ref<Image> thumbnailsImg, vipIconImg, coin;
  Ref<Node> chosenMark, equippedIconImg, lentCard;
  Ref<Label> words;

  SCENE_COMPONENT(CustomItemSelectGridItem, Component)
};

class CustomItemPreview : public Component {
public:
  void Show(const CustomItemGroupBase& group, int id);

private:
  Ref<Image> single;                   // a board or a switcher
  std::vector<Ref<Image>> bubbleImgs;  // a set, colour by colour

  SCENE_COMPONENT(CustomItemPreview, Component)
};

class CustomItemBattleBonusInfoPanel : public Component {  // gone for a look without any
public:
  void Show(const CustomItemGroupBase& group, int id);

private:
  Ref<Image> bonusIconImg;
  Ref<Label> itemBonusValueTxt, bonusDescTxt, totalBonusValueTxt;

  SCENE_COMPONENT(CustomItemBattleBonusInfoPanel, Component)
};
