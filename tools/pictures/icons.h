// Icons of the interface: white shapes of about 44 with an ink edge, coins and signs in colour, around the origin.
#pragma once
#include "tools/drawing/drawing.h"

Drawing Icon(std::string_view name);
std::vector<std::string> IconNames();
