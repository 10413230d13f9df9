// All pictures of the game except fighters and story, in groups that become atlases.
#pragma once
#include "tools/drawing/picture.h"

std::vector<PictureGroup> AllPictures();

// Names of the tiers 1 to 6, as used in names of pictures.
inline constexpr const char* tiers[] = {"Common", "Uncommon", "Rare", "Fabulous", "Awesome", "Ultra"};

// The groups of pictures. The other files in this folder create them.
PictureGroup BubblePictures();
PictureGroup IconPictures();
PictureGroup KitPictures();
PictureGroup BattlePictures();
PictureGroup LessonPictures();
PictureGroup TipPictures();
PictureGroup GameModePictures();
PictureGroup RingBattlePictures();
PictureGroup RewardPictures();
PictureGroup ShopPictures();
PictureGroup AvatarPictures();
PictureGroup FlagPictures();
PictureGroup CoverPictures();
PictureGroup SwitcherPictures();
PictureGroup EffectPictures();
std::vector<PictureGroup> HudPictures();
std::vector<PictureGroup> BoardPictures();
std::vector<PictureGroup> StagePictures();
std::vector<PictureGroup> BubbleSetPictures();
std::vector<PictureGroup> RolePictures();
std::vector<PictureGroup> ScreenPictures();
