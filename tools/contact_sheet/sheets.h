// The sheets that contact_sheet knows, by name. What stands between the name and the file goes to the sheet.
#pragma once
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "tools/drawing/picture.h"

using Sheet = std::function<Image(const std::vector<std::string>& words)>;
std::map<std::string, Sheet> Sheets();  // one for each group of pictures; its word is the largest size of one
Image GroupSheet(const PictureGroup& group, double largest);
void AddCharacterSheets(std::map<std::string, Sheet>& sheets);  // of fighters, one or all
