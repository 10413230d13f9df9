// Offers special bubbles for watching an advertisement, after a defeat in the adventure.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/economy/adverts/watch_ads_button.h"
#include "game/foundation/dynamic_panel.h"
#include "game/player_data/unlockable.h"

class PowerBallAdsRewardPanel : public DynamicUISingleton<PowerBallAdsRewardPanel> {
public:
  static void ShowWithCustomRewards(eInkUnlockable unlockable, int count);
  void SetRewards(eInkUnlockable unlockable, int count);

  void BuyInstead();

  void OnEnable() override;

private:
  void OnWatchAds();

  Unlockable rewardSetting;
  Ref<WatchAdsButton> watchAdsButton;
  Ref<Node> watchAdsPanel, adsRewardPanel;
  std::vector<Ref<Image>> ballImages;  // pictures of the same bubble: one in the offer, one in the reward
  std::vector<Ref<Label>> ballNames;
  Ref<Node> pulsing;

  SCENE_COMPONENT(PowerBallAdsRewardPanel, DynamicUISingleton<PowerBallAdsRewardPanel>)
};
