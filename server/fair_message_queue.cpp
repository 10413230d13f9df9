#include "server/fair_message_queue.h"

#include <algorithm>
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <utility>

#include "engine/core/log.h"

namespace Backend {

// After handling messages for this time, the relay thread reads new ones from all connections.
constexpr auto LongestRun = std::chrono::milliseconds(1);

FairMessageQueue::FairMessageQueue(boost::asio::io_context& relay, int messagesEachSecond)
    : relay(relay), pace(1.0 / std::max(1, messagesEachSecond)) {}

void FairMessageQueue::Enqueue(Clock::time_point& sentUntil, double messages, std::function<void()> work) {
  sentUntil = std::max(sentUntil, Clock::now()) + std::chrono::duration_cast<Clock::duration>(messages * pace);
  waiting.emplace(sentUntil, std::move(work));
  if (!std::exchange(isRunning, true)) RunNext();
}

void FairMessageQueue::RunNext() {
  boost::asio::post(relay, [this] {
    for (const auto end = Clock::now() + LongestRun; !waiting.empty() && Clock::now() < end;) {
      const auto next = waiting.extract(waiting.begin());
      try {
        next.mapped()();
      } catch (const std::exception& error) {
        LogError(std::string("Server: ") + error.what());
      }
    }
    isRunning = !waiting.empty();
    if (isRunning) RunNext();
  });
}

}  // namespace Backend
