// Is there nothing to read in a text?
#pragma once
#include <string_view>

inline bool IsBlank(std::string_view text) { return text.find_first_not_of(" \t\r\n") == text.npos; }
