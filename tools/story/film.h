// The ending film's own pictures; all else in it is the game's.
#pragma once
#include "tools/drawing/picture.h"

PictureGroup FilmPictures();
PictureGroup StairsPictures();
