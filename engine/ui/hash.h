// Hashes plain values into one number, to detect whether any of them changed. Takes a few nanoseconds.
// Don't save the number: it may differ in another build.
#pragma once
#include <cstdint>
#include <cstring>
#include <functional>
#include <string_view>
#include <type_traits>

template <class T>
void MixIn(uint64_t& sum, const T& field) {
  if constexpr (requires { field.data(), field.size(); }) {
    sum = (sum ^ std::hash<std::string_view>()({field.data(), field.size()})) * 0xff51afd7ed558ccd;
  } else {  // mixes in eight bytes at a time
    static_assert(std::is_trivially_copyable_v<T>);
    uint64_t words[(sizeof(T) + 7) / 8] = {};
    std::memcpy(words, &field, sizeof(T));
    for (uint64_t word : words) sum = (sum ^ word) * 0xff51afd7ed558ccd, sum ^= sum >> 32;
  }
}

template <class... Fields>
uint64_t Hash(const Fields&... fields) {
  uint64_t sum = 0x9e3779b97f4a7c15;
  (MixIn(sum, fields), ...);
  return sum;
}
