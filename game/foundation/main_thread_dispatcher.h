// Work for the main thread, at once, later or again and again; posted from any thread, run once a frame.
// A delay of 0 runs at the next frame, never inside the call; tasks due in one frame run in the order posted.
#pragma once
#include <functional>
#include <list>
#include <mutex>
#include <string>

#include "engine/core/component.h"

class MainThreadDispatcher : public Component {
public:
  static MainThreadDispatcher* inst();
  static void Init() { inst(); }  // before any other thread posts

  static void Invoke(std::function<void()> action, float delay = 0);
  // To be called with an answer. `done` hears it once, or hears false when the player has waited long enough.
  static std::function<void(bool)> InTime(std::function<void(bool)> done);
  static void InvokeRepeat(const std::string& key, std::function<void()> action, float interval, float delay);
  static void StopRepeat(const std::string& key);  // all tasks of that key

  void OnFrame() override;

private:
  struct TimerTask {
    float delay;
    std::function<void()> action;
    std::string key;
    bool repeat = false;
    float interval = 9999;
  };
  static void Add(TimerTask task);

  // Held while tasks run, so that a thread that posts meanwhile waits for the next frame. Tasks may post and stop
  // tasks.
  std::recursive_mutex lock;
  std::list<std::shared_ptr<TimerTask>> taskList;

  SCENE_COMPONENT(MainThreadDispatcher, Component)
};
