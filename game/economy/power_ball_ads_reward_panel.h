// After a lost stage: special bubbles for the next try, for a short film.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/economy/express_power_ball_purchase_canvas.h"
#include "game/economy/watch_ads_button.h"

class PowerBallAdsRewardPanel : public DynamicUISingleton<PowerBallAdsRewardPanel> {
public:
  static void ShowWithCustomRewards(eInkUnlockable unlockable, int count);
  void SetRewards(eInkUnlockable unlockable, int count);

  void OnEnable() override;

private:
  void OnWatchAds();

  Unlockable rewardSetting;
  Ref<WatchAdsButton> watchAdsButton;
  Ref<Node> watchAdsPanel, adsRewardPanel;
  std::vector<Ref<Image>> ballImages;  // of the offer, and of the present
  std::vector<Ref<Label>> ballNames, counts;
  Ref<Node> beating;

  SCENE_COMPONENT(PowerBallAdsRewardPanel, DynamicUISingleton<PowerBallAdsRewardPanel>)
};
