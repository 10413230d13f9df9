// Draws a group of pictures and lays them side by side on as few pages as they need.
#pragma once
#include <filesystem>

#include "tools/drawing/picture.h"

std::string AtlasIngredients(const PictureGroup& group);
void MakeAtlas(const PictureGroup& group, const std::filesystem::path& file);
