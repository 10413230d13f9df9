// Icons of the interface, about 44 wide, with the middle at the origin: white shapes with an ink outline, and coloured
// coins and signs.
#pragma once
#include "tools/drawing/drawing.h"

Drawing Icon(std::string_view name);
std::vector<std::string> IconNames();
