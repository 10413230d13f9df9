#include "tools/pictures/pictures.h"

std::vector<PictureGroup> AllPictures() { return {BubblePictures(), IconPictures(), KitPictures()}; }
