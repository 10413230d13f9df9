// Requests to the main loop. Call them in every frame in which they apply.
#pragma once

void RunInBackground();  // keeps the game running while minimised, for online matches; phones suspend it anyway
bool RunsInBackground();

void UseFullFrameRate();  // lifts the limit of 30 frames a second that menus have without a graphics card
bool UsesFullFrameRate();
