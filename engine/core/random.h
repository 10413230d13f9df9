// Chance, for everything but battles (they have their own). Seeded by the clock; scripted runs and tests set the seed.
#pragma once
#include <cstdint>
#include <random>

std::mt19937_64& RandomSource();
void SeedRandom(uint64_t seed);
float Random(float from, float to);  // both ends possible
int Random(int from, int below);     // `from` when there is nothing between
bool Chance(float probability);      // 0.4: four times in ten

// Any entry of a list that isn't empty.
template <class List> auto& OneOf(List& list) { return list[size_t(Random(0, int(list.size())))]; }
