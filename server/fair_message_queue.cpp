#include "server/fair_message_queue.h"

#include <algorithm>
#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <utility>

#include "engine/core/log.h"

namespace Backend {

constexpr auto TakenInTurn = std::chrono::milliseconds(1);  // then the thread reads from all links before it continues

FairMessageQueue::FairMessageQueue(boost::asio::io_context& relay, int wordsEachSecond)
    : relay(relay), pace(1.0 / std::max(1, wordsEachSecond)) {}

void FairMessageQueue::Do(Clock::time_point& said, double words, std::function<void()> work) {
  said = std::max(said, Clock::now()) + std::chrono::duration_cast<Clock::duration>(words * pace);
  waiting.emplace(said, std::move(work));
  if (!std::exchange(isDoing, true)) DoNext();
}

void FairMessageQueue::DoNext() {
  boost::asio::post(relay, [this] {
    for (const auto end = Clock::now() + TakenInTurn; !waiting.empty() && Clock::now() < end;) {
      const auto next = waiting.extract(waiting.begin());
      try {
        next.mapped()();
      } catch (const std::exception& error) {
        LogError(std::string("Server: ") + error.what());
      }
    }
    isDoing = !waiting.empty();
    if (isDoing) DoNext();
  });
}

}  // namespace Backend
