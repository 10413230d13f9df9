// The same word is the same letters, whichever keyboard or clipboard it came from.
#pragma once
#include <string>

std::string InOneSpelling(const std::string& text);     // accents are part of their letters, all blanks are plain ones
std::string WithAccentsApart(const std::string& text);  // as letters of their own, which some keyboards write
bool HidesLetters(const std::string& text);             // "An\u200bn", which looks like "Ann"
std::string AsItLooks(const std::string& text);         // in one spelling, and without such letters
