// Draws a group of pictures and lays them side by side on as few pages as they need. Only what is seen of each is drawn
// and kept, and what is drawn alike lies there once.
#pragma once
#include "tools/content_builder/content_plan.h"
#include "tools/drawing/picture.h"

BuiltFile Atlas(const std::string& path, std::function<PictureGroup()> pictures);  // the path has no ending
void MakeAtlas(const PictureGroup& group, const std::filesystem::path& file);
