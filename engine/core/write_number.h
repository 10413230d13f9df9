// Numbers as people read them.
#pragma once
#include <cstdio>
#include <string>

inline std::string WithDecimals(double value, int decimals) {  // 2.5 with two: "2.50"
  char text[330];
  std::snprintf(text, sizeof text, "%.*f", decimals, value);
  return text;
}

inline std::string WithZeros(int value, int digits) {  // 7 with two: "07"
  char text[32];
  std::snprintf(text, sizeof text, "%.*d", digits, value);
  return text;
}
