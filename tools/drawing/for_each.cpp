#include "tools/drawing/for_each.h"

#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

void ForEach(size_t count, const std::function<void(size_t)>& work) {
  static std::atomic<int> idleCores = int(std::thread::hardware_concurrency()) - 1;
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
      if (idleCores-- <= 0) {
        idleCores++;
        break;
      }
      helpers.emplace_back([&] { run(), idleCores++; });
    }
    run();
  }
  if (error) std::rethrow_exception(error);
}
