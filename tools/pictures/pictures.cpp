#include "tools/pictures/pictures.h"

std::vector<PictureGroup> AllPictures() {
  std::vector<PictureGroup> all = {BubblePictures(),   IconPictures(),     KitPictures(),        BattlePictures(),
                                   SwitcherPictures(), EffectPictures(),   FlagPictures(),       RewardPictures(),
                                   ShopPictures(),     AvatarPictures(),   RingBattlePictures(), LessonPictures(),
                                   TipPictures(),      GameModePictures(), CoverPictures()};
  for (auto groups : {HudPictures, BubbleSetPictures, BoardPictures, StagePictures, ScreenPictures, RolePictures})
    std::ranges::move(groups(), std::back_inserter(all));
  return all;
}
