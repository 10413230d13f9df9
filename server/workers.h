// The threads that answer web calls. Passwords are slow to check, so they have threads of their own.
#pragma once
#include <atomic>
#include <boost/asio/thread_pool.hpp>

namespace Backend {

struct Workers {
  boost::asio::thread_pool quick{2}, slow{2};
  std::atomic<int> waitingForSlow = 0;

  void Finish() {  // what is being answered still is; who waits has lost the connection anyway
    quick.stop();
    slow.stop();
    quick.join();
    slow.join();
  }
};

}  // namespace Backend
