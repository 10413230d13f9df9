// Every picture that is drawn for the game, in the groups that become its atlases.
#pragma once
#include "tools/drawing/picture.h"

std::vector<PictureGroup> AllPictures();

// How rare a look is, 1 to 6, by the names that its pictures have in the game.
inline constexpr const char* tiers[] = {"Common", "Uncommon", "Rare", "Fabulous", "Awesome", "Ultra"};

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
