#pragma once
#include <cstddef>

constexpr size_t LongestWords = 8000;  // from one player to the other; no game says more at once, or hears it
