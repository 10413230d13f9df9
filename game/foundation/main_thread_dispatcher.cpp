#include "game/foundation/main_thread_dispatcher.h"

#include "engine/core/clock.h"
#include "engine/core/global.h"
#include "game/foundation/persistent_service.h"

static Global<Ref<MainThreadDispatcher>> _dispatcher;

MainThreadDispatcher* MainThreadDispatcher::inst() { return PersistentService(_dispatcher, "MainThreadDispather"); }

void MainThreadDispatcher::Add(TimerTask task) {
  if (!task.action) return;
  auto dispatcher = inst();
  std::lock_guard guard(dispatcher->lock);
  dispatcher->taskList.push_back(std::make_shared<TimerTask>(std::move(task)));
}

void MainThreadDispatcher::Invoke(std::function<void()> action, float delay) { Add({delay, std::move(action), ""}); }

std::function<void(bool)> MainThreadDispatcher::WithTimeout(std::function<void(bool)> done) {
  constexpr float timeout = 10;  // seconds
  auto answer = [waits = std::make_shared<bool>(true), done = std::move(done)](bool success) {
    if (std::exchange(*waits, false)) done(success);
  };
  Invoke([answer] { answer(false); }, timeout);
  return answer;
}

void MainThreadDispatcher::InvokeRepeat(const std::string& key, std::function<void()> action, float interval,
                                        float delay) {
  Add({delay, std::move(action), key, true, interval});
}

void MainThreadDispatcher::StopRepeat(const std::string& key) {
  if (key.empty()) return;  // all one-shot tasks have the key "", and must not be stopped
  auto dispatcher = inst();
  std::lock_guard guard(dispatcher->lock);
  dispatcher->taskList.remove_if([&](auto& task) { return task->key == key; });
}

void MainThreadDispatcher::OnFrame() {
  std::lock_guard guard(lock);
  std::vector<std::shared_ptr<TimerTask>> due;
  for (auto& task : taskList)
    if ((task->delay -= now.delta) <= 0) due.push_back(task);
  for (auto& task : due) {
    if (std::ranges::find(taskList, task) == taskList.end()) continue;  // stopped by an earlier task of this frame
    Guard(this, "task", task->action);
    if (task->repeat) task->delay = task->interval;
    else taskList.remove(task);
  }
}

SCENE_NAMES(MainThreadDispatcher)
