// Films that players watch for a present. There may be a second source for when the first has none.
#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/global.h"
#include "services/adverts/adverts.h"

class AdColonyController {
public:
  using Action = std::function<void()>;
  static inline Global<Event<>> OnRequestDone, OnRequestFail;  // a film is there, or none came

  static void Use(std::vector<std::shared_ptr<VideoNetwork>> networks);  // the first that has a film plays it
  static void Init();  // has the first one ready; may be called all the time, and asks anew now and then
  static void RequestAd();
  static bool isReady();
  static bool isOut();  // nobody has one now, or brings one

  // One of the three is called, once. Only what was watched to its end earns anything.
  static void PlayAd(Action onPlayDone, Action onPlayFail = {}, Action onSkip = {});
};
