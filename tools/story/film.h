// Pictures that only the ending film uses.
#pragma once
#include "tools/drawing/picture.h"

PictureGroup FilmPictures();
PictureGroup StairsPictures();
