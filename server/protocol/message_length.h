#pragma once
#include <cstddef>

constexpr size_t LongestMessage = 8000;  // bytes in one message between players: games neither send nor accept more
