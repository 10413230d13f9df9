// Rows and columns that hold more than they have room for.
#pragma once
#include <string>
#include <vector>

std::vector<std::string> CrowdedLayouts();  // in all canvases, hidden ones too: "Hub/Rows has no room for Arena"
