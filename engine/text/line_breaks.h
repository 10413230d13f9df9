// Where a line of text may end.
#pragma once
#include <span>
#include <vector>

// For each letter, whether the line may end before it: after spaces and hyphens, between Chinese letters and Japanese
// phrases, but never before a closing sign, nor after an opening one. Korean keeps its words whole.
std::vector<bool> FindLineBreaks(std::span<const char32_t> text);
bool IsSpace(char32_t letter);
bool IsChineseOrJapanese(char32_t letter);  // full-width signs included
