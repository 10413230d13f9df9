// The same word is the same letters, whichever keyboard or clipboard it came from.
#pragma once
#include <string>

// For names, from whomever. They have at most 1,000 letters here: what comes after them isn't even looked at.
std::string AsItLooks(const std::string& text);         // in one spelling, and "An\u200bn" is "Ann"
std::string WithAccentsApart(const std::string& text);  // the same, as some keyboards write it

// For what has been through these: accents are part of their letters, all blanks are plain ones.
std::string InOneSpelling(const std::string& text);
