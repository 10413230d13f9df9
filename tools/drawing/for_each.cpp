#include "tools/drawing/for_each.h"

#include <atomic>
#include <cstdlib>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

// setup.sh limits the build on computers with little memory: each thread needs some.
static int Threads() {
  const char* limit = std::getenv("CMAKE_BUILD_PARALLEL_LEVEL");
  const int threads = limit ? std::atoi(limit) : 0;
  return threads > 0 ? threads : int(std::thread::hardware_concurrency());
}

void ForEach(size_t count, const std::function<void(size_t)>& work) {
  static std::atomic<int> idleThreads = Threads() - 1;
  std::atomic<size_t> next = 0;
  std::exception_ptr error;
  std::mutex errorLock;
  auto run = [&] {
    for (size_t i = next++; i < count; i = next++) {
      try {
        work(i);
      } catch (...) {
        std::lock_guard guard(errorLock);
        if (!error) error = std::current_exception();
      }
    }
  };
  {
    std::vector<std::jthread> helpers;
    while (helpers.size() + 1 < count) {
      if (idleThreads-- <= 0) {
        idleThreads++;
        break;
      }
      helpers.emplace_back([&] { run(), idleThreads++; });
    }
    run();
  }
  if (error) std::rethrow_exception(error);
}
