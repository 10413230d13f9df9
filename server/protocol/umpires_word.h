// What the server adds to each word that it passes on between the players of a match.
#pragma once
#include <array>
#include <cstdint>
#include <cstring>
#include <string>

struct UmpiresWord {
  // What the bubbles of the next battle follow from: the listener's, and the speaker's where no umpire looks on.
  int64_t dice = 0, speakersDice = 0;
  // During a fight with an umpire, of the speaker and then of the listener: tenths of a second that he is stunned, and
  // his meter.
  std::array<uint8_t, 4> states{};
  std::string rings;  // likewise a byte for each bubble's kind, from the outer ring to the inner one; "" without one

  std::string ToBytes() const {
    std::string bytes(Numbers, '\0');
    std::memcpy(bytes.data(), &dice, 8);
    std::memcpy(bytes.data() + 8, &speakersDice, 8);
    std::memcpy(bytes.data() + 16, states.data(), states.size());
    return bytes + rings;
  }
  static UmpiresWord From(const std::string& bytes) {
    UmpiresWord word;
    if (bytes.size() < Numbers) return word;
    std::memcpy(&word.dice, bytes.data(), 8);
    std::memcpy(&word.speakersDice, bytes.data() + 8, 8);
    std::memcpy(word.states.data(), bytes.data() + 16, word.states.size());
    word.rings = bytes.substr(Numbers);
    return word;
  }

private:
  static constexpr size_t Numbers = 20;
};
