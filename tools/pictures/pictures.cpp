#include "tools/pictures/pictures.h"

std::vector<PictureGroup> AllPictures() {
  std::vector<PictureGroup> all = {BubblePictures(), IconPictures(),     KitPictures(),    BattlePictures(),
                                   HudPictures(),    SwitcherPictures(), EffectPictures(), FlagPictures()};
  for (auto groups : {BoardPictures, StagePictures}) std::ranges::move(groups(), std::back_inserter(all));
  return all;
}
