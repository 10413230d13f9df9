// Text in capital letters. Only a to z: the game's names have no other letters with capitals.
#pragma once
#include <string>

inline std::string InCapitals(std::string text) {
  for (char& letter : text)
    if (letter >= 'a' && letter <= 'z') letter += 'A' - 'a';
  return text;
}
