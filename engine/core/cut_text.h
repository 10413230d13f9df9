// The beginning of a text, cut between two letters and never inside one.
#pragma once
#include <string>

inline std::string FirstLetters(const std::string& text, size_t most) {
  size_t end = 0, letters = 0;
  while (end < text.size() && ((text[end] & 0xc0) == 0x80 || letters++ < most)) end++;  // UTF-8
  return text.substr(0, end);
}
