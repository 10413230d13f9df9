// Opens scene and panel files to see whether they are whole.
#pragma once
#include <functional>
#include <string>
#include <vector>

// Every mistake in the scene files below a folder of the content, "" for all, after those `known` already. All files
// are read. Once there is no mistake left each is shown for some frames, and errors that its objects log count too.
// `screens` set the screen up, and each file is shown on all; `look` says what is wrong with what is shown then.
std::vector<std::string> CheckContent(const std::string& folder, const std::vector<std::function<void()>>& screens = {},
                                      std::vector<std::string> known = {},
                                      const std::function<std::vector<std::string>()>& look = {});
