// What the server adds to each message that it relays between the players of a match.
#pragma once
#include <array>
#include <cstdint>
#include <cstring>
#include <string>

struct UmpireState {
  int64_t drawSeed = 0;  // the random seed for the new bubbles that the receiver gets in the next battle
  // During a fight: the sender's remaining stun in tenths of a second, the sender's meter level, then the receiver's
  // stun and meter level.
  std::array<uint8_t, 4> states{};
  // One byte for each bubble: first the sender's rings, then the receiver's, outer rings first. "": there is no fight.
  std::string rings;

  std::string ToBytes() const {
    std::string bytes(Numbers, '\0');
    std::memcpy(bytes.data(), &drawSeed, 8);
    std::memcpy(bytes.data() + 8, states.data(), states.size());
    return bytes + rings;
  }
  static UmpireState From(const std::string& bytes) {
    UmpireState state;
    if (bytes.size() < Numbers) return state;
    std::memcpy(&state.drawSeed, bytes.data(), 8);
    std::memcpy(state.states.data(), bytes.data() + 8, state.states.size());
    state.rings = bytes.substr(Numbers);
    return state;
  }

private:
  static constexpr size_t Numbers = 12;
};
