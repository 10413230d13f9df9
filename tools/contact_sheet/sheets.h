// The images that contact_sheet can create. Each receives the arguments between its name and the output file.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "tools/drawing/picture.h"

using Sheet = std::function<Image(const std::vector<std::string>& words)>;
std::map<std::string, Sheet> Sheets();  // all sheets by name: one for each group of pictures, and those of the fighters
Image GroupSheet(const PictureGroup& group, double largest);
void AddCharacterSheets(std::map<std::string, Sheet>& sheets);  // sheets that show all fighters, or only one
