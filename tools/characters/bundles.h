// What the game gets of a fighter: the pictures of all movements, portraits, and the file that puts them in order.
// game/characters/character_bundle.h tells how the pictures are called and where they lie.
#pragma once
#include "game/characters/character_bundle_file.h"
#include "tools/characters/movements.h"
#include "tools/drawing/picture.h"

PictureGroup MovementPictures(const Fighter& fighter);
PictureGroup PortraitPictures(const Fighter& fighter);
PictureGroup SharedPictures();  // shared by all
CharacterBundleFile BundleFile(const Fighter& fighter);
std::string BundlePath(const Fighter& fighter);  // "characters/ika_artist"
