#include "game/economy/adverts/built_in_ads.h"

#include "engine/core/random.h"
#include "game/foundation/persistent_service.h"

void BuiltInAd::Show(float seconds, EndedCallback ended) {
  auto ad = instance();
  ad->NotifyEnded(false);  // in case the previous advertisement is still open
  const AdSpot& spot = OneOf(ad->spots);
  ad->stage->picture = spot.stage;
  ad->fighter->picture = spot.fighter;
  const std::string words = "LK.Spot." + spot.name;
  ad->headline->text = words + ".1";
  ad->line->text = words + ".2";
  ad->place->text = words + ".3";
  ad->length = ad->left = seconds;
  ad->onEnded = std::move(ended);
  DynamicUISingleton::Show();
}

void BuiltInAd::ShowInterstitial(std::function<void()> closed) {
  Show(5, [closed = std::move(closed)](bool) { closed(); });
}

void BuiltInAd::OnFrame() {
  if (!onEnded || DialogManager::IsCovered(node)) return;
  left -= now.realDelta;
  const float share = std::clamp(left / length, 0.0f, 1.0f);
  ring->fill = share;
  bar->fill = 1 - share;
  secondsTxt->text = std::to_string(int(std::ceil(std::max(left, 0.0f))));
  if (left <= 0) End(true);
}

void BuiltInAd::End(bool watchedToEnd) {
  if (!onEnded) return;
  Leave();
  NotifyEnded(watchedToEnd);
}

void BuiltInAd::NotifyEnded(bool watchedToEnd) {
  if (auto callback = std::exchange(onEnded, nullptr)) callback(watchedToEnd);
}

void AdBanner::SetShown(bool shown) {
  static Global<Ref<AdBanner>> banner;
  if (shown || banner.value) PersistentPanel(banner, "DynamicUI/AdBanner")->node->SetActive(shown);
}

SCENE_NAMES(BuiltInAd, spots, stage, fighter, ring, bar, headline, line, place, secondsTxt)
SCENE_NAMES(AdBanner)
