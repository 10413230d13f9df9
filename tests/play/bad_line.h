// A slow connection that loses packets now and then. As with TCP, they are sent again, and all behind them waits. A
// game connects to Port() instead of the target's own port. Delays are in game time.
#pragma once
#include <deque>
#include <random>
#include <string>
#include <vector>

#include "tests/play/game.h"

class BadLine {
public:
  explicit BadLine(int target, float delay = 0.2f);  // a port of this computer; seconds each way
  ~BadLine();
  int Port() const;
  bool cut = false;  // nothing arrives until it is false again; then all does

private:
  struct Way {  // one direction of one link
    int from, to;
    std::deque<std::pair<float, std::string>> under;  // with the time of arrival
  };
  void Step(float seconds);
  void Join();
  void Carry(Way& way);

  const int listener, target;
  const float delay;
  const std::function<void(float seconds)> others = Game::betweenFrames;  // there may be several
  std::vector<Way> ways;
  std::minstd_rand chance;
  float time = 0;
};
