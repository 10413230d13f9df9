// The pictures of the adventure's story: an atlas for each comic page, and two for the ending film.
#pragma once
#include "tools/drawing/picture.h"

std::vector<PictureGroup> StoryPictures();
