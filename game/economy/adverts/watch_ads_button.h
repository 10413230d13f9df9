// A button that plays an advertisement, and a component that rewards players for watching it.
#pragma once
#include <functional>

#include "engine/ui/button.h"
#include "game/player_data/adventure_level_data.h"

class WatchAdsButton : public Component {
public:
  using Action = std::function<void()>;
  static bool IsAdsReady();

  bool ignoresDailyLimit = false;  // true: plays the game's own advertisement, as often as the player likes

  void SetCallbacks(Action onPlayDone, Action onPlayFail = {}, Action onPlaySkip = {});
  void PlayAd();

  void OnEnable() override;

private:
  Action OnDone, OnFail, OnSkip;

  SCENE_COMPONENT(WatchAdsButton, Component)
};

// Grants a fixed reward when the WatchAdsButton on the same node has played an advertisement. Disables the button while
// no advertisement is available.
class FreeGiftVideo : public Component {
public:
  void OnStart() override;
  void OnFrame() override;

private:
  // True if the reward is shells and the player has none: without a shell, no online or LAN match can be started.
  bool NeedsShellToPlay() const;
  void OnReward();

  RewardData rewards;
  std::vector<Ref<Node>> availableNodes;  // visible while an advertisement is available
  Ref<Node> usedUpNote;                   // visible when today's advertisements are used up

  SCENE_COMPONENT(FreeGiftVideo, Component)
};
