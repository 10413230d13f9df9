// Handles players' messages one at a time, on the relay thread. A burst is queued as if it had been sent at an even
// pace, so that single messages of others go first.
#pragma once
#include <chrono>
#include <functional>
#include <map>
#include <utility>

namespace boost::asio {
class io_context;
}

namespace Backend {

class FairMessageQueue {
public:
  using Clock = std::chrono::steady_clock;
  FairMessageQueue(boost::asio::io_context& relay, int messagesEachSecond);

  // `sentUntil` belongs to the player: when the latest message would have arrived, had the player sent all of them
  // at an even pace.
  // `messages`: how many messages the work counts as.
  void Enqueue(Clock::time_point& sentUntil, double messages, std::function<void()> work);
  // Drops all queued work, which may hold references to this object's owner and so keep it alive.
  void Close() { auto dropped = std::exchange(waiting, {}); }

private:
  void RunNext();
  boost::asio::io_context& relay;
  const std::chrono::duration<double> pace;  // between two messages
  std::multimap<Clock::time_point, std::function<void()>> waiting;
  bool isRunning = false;
};

}  // namespace Backend
