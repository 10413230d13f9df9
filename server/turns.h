// Each caller may have `most` things worked on at once. More of his wait in a line of his own, where the lowest place
// is next: nobody else waits for them. Safe to use from any thread.
#pragma once
#include <functional>
#include <map>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>

#include "server/refusal.h"

namespace Backend {

using Turn = std::shared_ptr<void>;  // ends when it is let go; not after the Turns it is one of

class Turns {
public:
  static const Refusal TooMany;
  Turns(int most, size_t mostWaiting) : most(most), mostWaiting(mostWaiting) {}

  // Gives a turn if there is one. Else `later` gets it, on the thread on which another turn of `who` ends. When too
  // many wait, the highest place has to go: this one is refused with `TooMany`, or an older `later` is called without a
  // turn.
  Turn Take(const std::string& who, double place, std::function<void(Turn)> later);
  void Close();  // nobody gets one any more

private:
  struct Line {
    int working = 0;
    std::multimap<double, std::function<void(Turn)>> waiting;
  };
  Turn Make(const std::string& who);
  void End(const std::string& who);

  const int most;
  const size_t mostWaiting;
  std::mutex mutex;  // guards the two below
  std::unordered_map<std::string, Line> lines;
  bool closed = false;
};

}  // namespace Backend
