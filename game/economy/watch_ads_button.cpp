#include "game/economy/watch_ads_button.h"

#include "game/economy/ad_colony_controller.h"
#include "game/economy/mvc_mussel_tracker.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"

bool WatchAdsButton::IsAdsReady() {
  AdColonyController::Init();
  return AdColonyController::isReady();
}

void WatchAdsButton::SetCallbacks(Action onPlayDone, Action onPlayFail, Action onPlaySkip) {
  OnDone = std::move(onPlayDone), OnFail = std::move(onPlayFail), OnSkip = std::move(onPlaySkip);
}

void WatchAdsButton::OnEnable() {
  AdColonyController::Init();
  Listen(node->Get<Button>()->click, &WatchAdsButton::PlayAd);
}

void WatchAdsButton::PlayAd() {
  AdColonyController::PlayAd(
      OnDone,
      [fail = OnFail] {
        DialogManager::Show("LK.MenuTitle.Ads.Error.Title", "LK.MenuTitle.Ads.Error.Body",
                            "LK.MenuTitle.Ads.Error.Close");
        if (fail) fail();
      },
      OnSkip);
}

void FreeGiftVideo::OnStart() { node->Get<WatchAdsButton>()->SetCallbacks(IfHere(&FreeGiftVideo::OnReward)); }

void FreeGiftVideo::OnFrame() {
  const bool ready = WatchAdsButton::IsAdsReady();
  node->Get<Button>()->interactable = ready;
  for (auto& one : shown) one->SetActive(ready);
}

void FreeGiftVideo::OnReward() {
  rewards.AssignRewards();
  GameAudio::PlayPurchaseSound();
  DialogManager::Show("LK.MenuTitle.Videorewards.Sucess.Title",
                      LanguageManager::GetTextFormat("LK.MenuTitle.Videorewards.Sucess.Body",
                                                     {"<br>", std::to_string(rewards.quantity),
                                                      AdventureLevelDataCollection::GetRewardItemName(rewards.item)}));
}

SCENE_NAMES(WatchAdsButton, PlayAd)
SCENE_NAMES(FreeGiftVideo, rewards, shown)
