#include "engine/core/tasks.h"

#include <mutex>
#include <vector>

#include "engine/core/world.h"

namespace {
std::mutex mutex;
std::vector<std::function<void()>> posted;
}  // namespace

void Post(std::function<void()> task) {
  std::lock_guard lock(mutex);
  posted.push_back(std::move(task));
}

void RunTasks() {
  std::vector<std::function<void()>> now;
  {
    std::lock_guard lock(mutex);
    now.swap(posted);  // tasks posted meanwhile wait for the next frame
  }
  for (auto& task : now) {
    try {
      task();
    } catch (...) {
      LogCaught("posted task");
    }
  }
}

void ClearTasks() {
  std::lock_guard lock(mutex);
  posted.clear();
}
