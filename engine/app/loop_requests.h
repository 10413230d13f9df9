// Requests to the main loop. They hold for a moment: repeat them in each frame.
#pragma once

void RunInBackground();  // also while minimised: an opponent is waiting. Phones suspend the game anyway
bool RunsInBackground();

void UseFullFrameRate();  // also without a graphics card, which limits menus to 30 frames a second
bool UsesFullFrameRate();
