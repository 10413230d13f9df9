// A button that plays a film for a present, and a present that is always the same.
#pragma once
#include <functional>

#include "engine/ui/button.h"
#include "game/player_data/adventure_level_data.h"

class WatchAdsButton : public Component {
public:
  using Action = std::function<void()>;
  static bool IsAdsReady();

  bool playsAlways = false;  // the fair's own film, however many there were today

  void SetCallbacks(Action onPlayDone, Action onPlayFail = {}, Action onPlaySkip = {});
  void PlayAd();

  void OnEnable() override;

private:
  Action OnDone, OnFail, OnSkip;

  SCENE_COMPONENT(WatchAdsButton, Component)
};

// Beside a WatchAdsButton, on the same button, which is off when there are no more films today.
class FreeGiftVideo : public Component {
public:
  void OnStart() override;
  void OnFrame() override;

private:
  bool IsLastShell() const;  // for who has none, and could no longer play against anybody
  void OnReward();

  RewardData rewards;
  std::vector<Ref<Node>> shown;  // while there is a film
  Ref<Node> tomorrow;            // when there are no more

  SCENE_COMPONENT(FreeGiftVideo, Component)
};
