// Converts SDL's touch, mouse and keyboard events to the game's `input`.
#pragma once
#include <SDL2/SDL_events.h>
#include <SDL2/SDL_video.h>

void ListenToWindow(SDL_Window* window);  // also connects text fields to the clipboard and the on-screen keyboard
void TakeInput(const SDL_Event& event);   // ignores events of other kinds
void CancelTouches();                     // call when the window loses the focus
