// Where players go from the pages of results.
#pragma once
#include <string>

// Behind the curtain. What isn't part of the game yet leads to the title that the player came from.
void GoOnTo(const std::string& scene, float minimumDelay = 0);
