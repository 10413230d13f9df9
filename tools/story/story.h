// The pictures of the adventure's story: an atlas for each comic page, and one for what only the ending film has.
#pragma once
#include "tools/drawing/picture.h"

std::vector<PictureGroup> StoryPictures();
