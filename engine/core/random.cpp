#include "engine/core/random.h"

std::mt19937_64& RandomSource() {
  static std::mt19937_64 source{std::random_device()()};
  return source;
}

void SeedRandom(uint64_t seed) { RandomSource().seed(seed); }

float Random(float from, float to) {
  return from + (to - from) * float(double(RandomSource()() >> 11) / double((1ull << 53) - 1));
}

int Random(int from, int below) {
  return below > from ? int(int64_t(from) + int64_t(RandomSource()() % uint64_t(int64_t(below) - from))) : from;
}

bool Chance(float probability) { return Random(0.0f, 1.0f) < probability; }
