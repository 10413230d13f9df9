// Every picture that is drawn for the game, in the groups that become its atlases.
#pragma once
#include "tools/drawing/picture.h"

std::vector<PictureGroup> AllPictures();

// One for each file of pictures beside this one.
PictureGroup BubblePictures();
PictureGroup IconPictures();
PictureGroup KitPictures();
PictureGroup BattlePictures();
PictureGroup LessonPictures();
PictureGroup TipPictures();
PictureGroup WayPictures();
PictureGroup RingBattlePictures();
PictureGroup RewardPictures();
PictureGroup ShopPictures();
PictureGroup AvatarPictures();
PictureGroup FlagPictures();
PictureGroup SwitcherPictures();
PictureGroup EffectPictures();
std::vector<PictureGroup> HudPictures();
std::vector<PictureGroup> BoardPictures();
std::vector<PictureGroup> StagePictures();
std::vector<PictureGroup> BubbleSetPictures();
std::vector<PictureGroup> RolePictures();
std::vector<PictureGroup> ScreenPictures();
