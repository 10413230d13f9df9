// Opens scene and panel files to see whether they are whole.
#pragma once
#include <functional>
#include <string>
#include <vector>

// Every mistake in the scene files below a folder of the content, "" for all. Each file is read, then shown for some
// frames; errors that its objects log on the way count too. `screens` set the screen up, and each file is shown on all.
std::vector<std::string> CheckContent(const std::string& folder,
                                      const std::vector<std::function<void()>>& screens = {});
