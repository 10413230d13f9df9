// Converts text to capital letters. Changes only a to z: the game's names contain no other lower-case letters.
#pragma once
#include <string>

inline std::string InCapitals(std::string text) {
  for (char& letter : text)
    if (letter >= 'a' && letter <= 'z') letter += 'A' - 'a';
  return text;
}
