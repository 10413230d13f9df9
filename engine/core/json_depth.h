// Detects JSON nested too deeply: copying or writing it would overflow the stack. The game's own JSON never is.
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
