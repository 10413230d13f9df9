#include "game/economy/adverts/built_in_ads.h"

#include "engine/core/random.h"
#include "game/foundation/kept_service.h"

void BuiltInAd::Show(float seconds, EndedCallback ended) {
  auto film = instance();
  film->Tell(false);  // ends the previous one, if any
  const AdSpot& spot = OneOf(film->spots);
  film->stage->picture = spot.stage;
  film->fighter->picture = spot.fighter;
  const std::string words = "LK.Spot." + spot.name;
  film->headline->text = words + ".1";
  film->line->text = words + ".2";
  film->place->text = words + ".3";
  film->length = film->left = seconds;
  film->onEnded = std::move(ended);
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
  Tell(watchedToEnd);
}

void BuiltInAd::Tell(bool watchedToEnd) {
  if (auto tell = std::exchange(onEnded, nullptr)) tell(watchedToEnd);
}

void AdBanner::SetShown(bool shown) {
  static Global<Ref<AdBanner>> banner;
  if (shown || banner.value) KeptPanel(banner, "DynamicUI/AdBanner")->node->SetActive(shown);
}

SCENE_NAMES(BuiltInAd, spots, stage, fighter, ring, bar, headline, line, place, secondsTxt)
SCENE_NAMES(AdBanner)
