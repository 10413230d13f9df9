// Music for pearls or shells: a row for each track, which can be heard before it is bought.
#pragma once
#include "engine/core/global.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

struct MusicData;
class PearlBuyButton;
class ShopBuyButton;

class MusicShopItemController : public Component {
public:
  static inline Global<int> heard;  // the track that is being tried, in whichever row; 0 for none
  static void StopTrying();         // the menu's music goes on

  void SetupMusic(const MusicData& music);
  void OnTestPlayMusicClick();  // again: enough of it

  void OnFrame() override;

private:
  bool Owned() const;
  void ShowOwned();

  Ref<Label> musicTitleText, musicSubTitleText;
  Ref<PearlBuyButton> pearlBuyButton;
  Ref<ShopBuyButton> buyButton;  // of a track that only the store has
  Ref<Node> gotImage, heardMark;
  Ref<Image> playIcon;
  Ref<Picture> playPicture, stopPicture;
  int musicId = 0;

  SCENE_COMPONENT(MusicShopItemController, Component)
};

class MusicShopItemListController : public Component {
public:
  void OnCreate() override;

private:
  Ref<Template> row;

  SCENE_COMPONENT(MusicShopItemListController, Component)
};
