#include "game/economy/adverts/watch_ads_button.h"

#include "engine/core/write_number.h"
#include "game/economy/adverts/ad_colony_controller.h"
#include "game/economy/adverts/built_in_ads.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/purse.h"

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
  if (ignoresDailyLimit)
    return BuiltInAd::Play([done = OnDone, skip = OnSkip](bool watchedToEnd) {
      if (auto& next = watchedToEnd ? done : skip) next();
    });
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

bool FreeGiftVideo::NeedsShellToPlay() const { return rewards.item == eInkUnlockable::Shell && Shells() == 0; }

void FreeGiftVideo::OnFrame() {
  const bool always = NeedsShellToPlay(), ready = WatchAdsButton::IsAdsReady() || always;
  node->Get<WatchAdsButton>()->ignoresDailyLimit = always;
  node->Get<Button>()->interactable = ready;
  for (auto& one : availableNodes) one->SetActive(ready);
  usedUpNote->SetActive(!ready && AdColonyController::isUnavailable());
}

void FreeGiftVideo::OnReward() {
  rewards.AssignRewards();
  GameAudio::PlayPurchaseSound();
  const std::string reward = AdventureLevelDataCollection::GetRewardCounted(rewards.item, rewards.quantity);
  DialogManager::Show("LK.MenuTitle.Videorewards.Sucess.Title",
                      LanguageManager::GetTextFormat("LK.MenuTitle.Videorewards.Sucess.Body", {"<br>", reward}));
}

SCENE_NAMES(WatchAdsButton, PlayAd)
SCENE_NAMES(FreeGiftVideo, rewards, availableNodes, usedUpNote)
