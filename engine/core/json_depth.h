// Detects JSON with more than 32 nested levels, which the game never writes. With thousands of levels, copying or
// writing it would overflow the stack.
#pragma once
#include <string_view>

inline bool IsTooDeep(std::string_view json) {
  constexpr int deepest = 32;
  int depth = 0;
  bool quoted = false;
  for (size_t i = 0; i < json.size(); i++) {
    if (json[i] == '"') quoted = !quoted;
    else if (quoted) i += json[i] == '\\';
    else if (json[i] == '{' || json[i] == '[') depth++;
    else if (json[i] == '}' || json[i] == ']') depth--;
    if (depth > deepest) return true;
  }
  return false;
}
