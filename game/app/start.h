// From the words behind the program's name to the first frame.
#pragma once
#include <memory>

class App;

std::unique_ptr<App> StartGame();  // as `launch` says; null when the game already runs with this profile
