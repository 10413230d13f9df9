// Reads and writes numbers in bit fields of a 32-bit word. `flag` is the mask of one field: a contiguous run of bits.
#pragma once
#include <bit>
#include <cstdint>
#include <string>

#include "engine/core/event.h"

class Binary {
public:
  static constexpr int GetFlagStartPos(uint32_t flag) { return flag ? std::countr_zero(flag) : 0; }
  static constexpr int GetFlagLength(uint32_t flag) { return std::popcount(flag); }
  static constexpr uint32_t GetValueWithFlag(uint32_t source, uint32_t flag) {
    return (source & flag) >> GetFlagStartPos(flag);
  }
  static constexpr uint32_t AlignValueWithBinaryFlag(uint32_t value, uint32_t flag) {
    return value << GetFlagStartPos(flag) & flag;
  }
  static constexpr uint32_t SetBinaryValueWithFlag(uint32_t source, uint32_t value, uint32_t flag) {
    return (source & ~flag) | AlignValueWithBinaryFlag(value, flag);
  }
};

using BoolStringEvent = Event<bool, const std::string&>;
using TwoStringEvent = Event<const std::string&, const std::string&>;
