// The same word is the same letters, whichever keyboard or clipboard it came from.
#pragma once
#include <string>

std::string InOneSpelling(const std::string& text);     // accents are part of their letters, all blanks are plain ones
std::string WithAccentsApart(const std::string& text);  // as letters of their own, which some keyboards write
std::string AsItLooks(const std::string& text);         // in one spelling, and "An\u200bn" is "Ann"
