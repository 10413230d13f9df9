// Where a line of text may end.
#pragma once
#include <span>
#include <vector>

enum class LineEnd : uint8_t { Never, InWord, InCompound, BetweenWords };  // the later the better

// For each letter, how well the line may end before it: after spaces, and between Chinese words and Japanese phrases,
// which ICU's dictionary knows. Where no such place is on a line it ends between the words of a compound or after a
// hyphen, and only then inside of a word, but never in a number, before a closing sign, nor after an opening one.
std::vector<LineEnd> FindLineEnds(std::span<const char32_t> text);
bool IsSpace(char32_t letter);
bool IsChineseOrJapanese(char32_t letter);  // full-width signs included
