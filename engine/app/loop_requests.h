// What the game asks of the main loop. Call these in every frame in which they apply.
#pragma once

void RunInBackground();  // keeps running while minimised, as others play along. A phone suspends the game all the same
bool RunsInBackground();

void UseFullFrameRate();  // full frame rate, also without a graphics card: there, menus have 30 frames a second at most
bool UsesFullFrameRate();
