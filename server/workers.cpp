#include "server/workers.h"

#include <sys/resource.h>
#include <unistd.h>

#include "engine/core/log.h"

namespace Backend {

Crew::Crew(int count, int politeness) {
  while (count-- > 0)
    threads.emplace_back([this, politeness] {
      setpriority(PRIO_PROCESS, id_t(gettid()), politeness);
      Run();
    });
}

void Crew::Do(std::function<void()> work) {
  {
    std::lock_guard lock(mutex);
    waiting.push_back(std::move(work));
  }
  bell.Ring();
}

void Crew::Run() {
  while (true) {
    bell.Wait();
    std::function<void()> work;
    {
      std::lock_guard lock(mutex);
      if (finished) return;
      work = std::move(waiting.front());
      waiting.pop_front();
    }
    try {
      work();
    } catch (const std::exception& error) {  // a broken disk ends no server
      LogError(std::string("Server: ") + error.what());
    }
  }
}

void Crew::Finish() {
  {
    std::lock_guard lock(mutex);
    finished = true;
  }
  for (size_t i = 0; i < threads.size(); i++) bell.Ring();
  for (std::thread& thread : threads) thread.join();
  threads.clear();
}

}  // namespace Backend
