// Where players go when a battle or a screen is over.
#pragma once
#include <string>

// The title screen that players belong to: signed in, not yet, or without a server.
const char* TitleScene();

// Behind the curtain. What isn't part of the game yet leads to the title that the player came from.
void GoOnTo(const std::string& scene, float minimumDelay = 0);
