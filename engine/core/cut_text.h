// The first letters of a text: as many as fit, and none cut in two.
#pragma once
#include <string>

inline std::string CutText(const std::string& text, size_t bytes) {
  size_t end = std::min(text.size(), bytes);
  while (end < text.size() && end > 0 && (text[end] & 0xC0) == 0x80) end--;
  return text.substr(0, end);
}
