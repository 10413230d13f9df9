// Creates all pictures of a fighter, and the file that lists them.
// game/characters/character_bundle.h describes their names and places.
#pragma once
#include "game/characters/character_bundle_file.h"
#include "tools/characters/movements.h"
#include "tools/drawing/picture.h"

PictureGroup MovementPictures(const Fighter& fighter);
PictureGroup SelectionPictures(const Fighter& fighter);
PictureGroup FacePictures();  // one atlas for all fighters, because lists show many faces at once
PictureGroup PortraitPictures(const Fighter& fighter);
PictureGroup ProfilePictures(const Fighter& fighter);  // the profile pictures that show this fighter
PictureGroup FighterEffectPictures();                  // shared by all fighters
CharacterBundleFile BundleFile(const Fighter& fighter);
std::string BundlePath(const Fighter& fighter);  // "characters/ika_artist"

// Crops a figure to head and shoulders. The origin is the middle of the face.
Drawing Bust(const Drawing& figure, const Fighter& fighter);
struct PortraitColours {
  Tone high, low;
};
PortraitColours ClanColoursOf(const Fighter& fighter);  // the colours behind a fighter's portrait
Pose ReadyPose(const Fighter& fighter);                 // tense, as before a match
Pose ProudPose(const Fighter& fighter);                 // for pictures that present the fighter, such as rewards
