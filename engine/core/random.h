// Chance, for everything but battles (they have their own). Seeded by the clock; scripted runs and tests set the seed.
#pragma once
#include <cstdint>
#include <random>

std::mt19937_64& RandomSource();
void SeedRandom(uint64_t seed);
float Random(float from, float to);  // both ends possible
int Random(int from, int below);     // `from` when there is nothing between
bool Chance(float probability);      // 0.4: four times in ten
