#include "game/economy/adverts/ad_colony_controller.h"

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "game/economy/adverts/built_in_ads.h"
#include "game/network/nf_server_time.h"
#include "services/adverts/local_adverts.h"

namespace {

struct Source {
  std::shared_ptr<VideoNetwork> network;
  bool loaded = false, requesting = false;
};
struct VideoState {
  std::vector<std::shared_ptr<Source>> sources;
  bool playing = false;
  double lastRequest = 0;  // in seconds of real time
};
Global<VideoState> videos;

void Call(const AdColonyController::Action& action) {
  if (action) action();
}

}  // namespace

void AdColonyController::Use(std::vector<std::shared_ptr<VideoNetwork>> networks) {
  videos->sources.clear();
  for (auto& network : networks) videos->sources.push_back(std::make_shared<Source>(std::move(network)));
  RequestAd();
}

void AdColonyController::Init() {
  constexpr double retrySeconds = 30;  // time between two requests while no video is available
  if (videos->sources.empty())
    Use({std::make_shared<LocalVideos>(BuiltInAd::Play, [] { return NFServerTime::GetUTC(DeviceTime()); })});
  else if (!isReady() && now.real - videos->lastRequest >= retrySeconds) RequestAd();
}

void AdColonyController::RequestAd() {
  videos->lastRequest = now.real;
  for (auto& source : videos->sources) {
    if (source->loaded || source->requesting) continue;
    source->requesting = true;
    source->network->Load([source](bool loaded) {
      source->requesting = false;
      source->loaded = loaded;
      (loaded ? OnRequestDone : OnRequestFail)->RaiseEach();
    });
  }
}

bool AdColonyController::isReady() {
  return std::ranges::any_of(videos->sources, [](auto& source) { return source->loaded; });
}

bool AdColonyController::isUnavailable() {
  return std::ranges::none_of(videos->sources, [](auto& source) { return source->loaded || source->requesting; });
}

void AdColonyController::PlayAd(Action onPlayDone, Action onPlayFail, Action onSkip) {
  auto ready = std::ranges::find_if(videos->sources, [](auto& source) { return source->loaded; });
  if (videos->playing || ready == videos->sources.end()) {
    LogInfo("No advertisement video is ready, or one is already playing.");
    return Call(onPlayFail);
  }
  videos->playing = true;
  (*ready)->loaded = false;
  (*ready)->network->Play([=](VideoNetwork::Result result) {
    videos->playing = false;
    using enum VideoNetwork::Result;
    Call(result == Finished ? onPlayDone : result == Skipped ? onSkip : onPlayFail);
    RequestAd();
  });
}
