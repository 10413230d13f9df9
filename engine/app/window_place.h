// Where the game's window stands: as the player left it, and never where no screen is.
#pragma once

struct SDL_Window;

// From now on the window's size and place are kept in the player's preferences, unless its size was `given` for this
// start. Windows that are open at the same time don't lie on each other.
void PlaceWindow(SDL_Window* window, bool given);
void NotePlace();  // now and then, and before the end; also brings it back when its screen is gone

bool FillsScreen();
void FillScreen(bool fill);  // or goes back to a window
