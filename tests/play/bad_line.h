// A line between two games that is slow, and now and then loses something: that comes later and holds up all behind it,
// as with TCP. One game connects to Port() instead of the other one's own. It goes by the games' time.
#pragma once
#include <deque>
#include <random>
#include <string>
#include <vector>

#include "tests/play/game.h"

class BadLine {
public:
  explicit BadLine(int target);  // a port of this computer
  ~BadLine();
  int Port() const;
  bool cut = false;  // nothing comes through; it comes later

private:
  struct Way {  // one direction of one link
    int from, to;
    std::deque<std::pair<float, std::string>> under;  // with the time of arrival
  };
  void Step(float seconds);
  void Join();
  void Carry(Way& way);

  const int listener, target;
  std::vector<Way> ways;
  std::minstd_rand chance;
  float time = 0;
};
