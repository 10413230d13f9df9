// What one side has to show for itself when a match is over. Copied as a whole into a boss's second part.
#pragma once
#include <cstdint>

namespace Model {

enum class BubbleTypes;

class BubbleTypeSet {  // kinds in a fixed order, without memory of their own
public:
  void Add(BubbleTypes kind) { bits |= 1u << static_cast<int>(kind); }
  void Remove(BubbleTypes kind) { bits &= ~(1u << static_cast<int>(kind)); }
  void RemoveAll(BubbleTypeSet others) { bits &= ~others.bits; }
  bool Has(BubbleTypes kind) const { return bits >> static_cast<int>(kind) & 1; }
  int Count() const { return __builtin_popcount(bits); }
  BubbleTypes At(int index) const {  // the kinds in ascending order
    uint32_t rest = bits;
    while (index-- > 0) rest &= rest - 1;
    return rest ? BubbleTypes{__builtin_ctz(rest)} : BubbleTypes{};
  }
  bool operator==(const BubbleTypeSet&) const = default;

private:
  uint32_t bits = 0;
};

struct MatchEndScoreCard {
  float timePassed = 0;
  int bubblesFired = 0;   // at a ring or at the opponent
  int bubblesPopped = 0;  // of the opponent
  int bubblesTrashed = 0;
  int bubblesMisfired = 0;   // matched nothing
  int bubblesRebounded = 0;  // came back into the own rings
  int bubblesOwnPopped = 0;
  float bubblesPoppedPerSecond = 0;
  int baseScore = 0;
  int TimeRemaining = 0;
  int BubblesRemaining = 0;
  BubbleTypeSet BubbleTypes;  // among the remaining bubbles
  int WinBonus = 0;

  int finalScore() const { return baseScore + WinBonus; }
};

}  // namespace Model
