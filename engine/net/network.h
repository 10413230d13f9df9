// The network as a whole: whether there is one, and how much is still expected of it.
#pragma once
#include <netinet/in.h>

#include <atomic>
#include <string>
#include <vector>

bool NetworkReachable();  // this device has some way out

// The networks that this device stands in together with others; the device itself when there is none.
struct HouseNetwork {
  in_addr own, everybody;
};
std::vector<HouseNetwork> HouseNetworks();
std::string ToText(in_addr address);  // "192.168.1.20"

// For scripted runs. Without network every request fails at once, and every link is lost.
void SetNetwork(bool on);
bool NetworkOff();  // by such a run

// Lives as long as an answer is awaited. Scripted runs, whose time flies, give the world outside the time it needs.
class AwaitedAnswer {
public:
  AwaitedAnswer() { count++; }
  ~AwaitedAnswer() { count--; }
  AwaitedAnswer(const AwaitedAnswer&) = delete;
  static bool Any() { return count > 0; }

private:
  static inline std::atomic<int> count = 0;
};
