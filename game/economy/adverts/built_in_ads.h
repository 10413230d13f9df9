// The game's own advertisements, shown unless an ad network is set: an animated full-screen poster with a countdown,
// and a banner along the lower edge.
#pragma once
#include <functional>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"

struct AdSpot {
  std::string name;  // part of the keys of its texts: LK.Spot.NAME.1 to LK.Spot.NAME.3
  Ref<Picture> stage, fighter;
};
SCENE_RECORD(AdSpot, name, stage, fighter)

class BuiltInAd : public DynamicUISingleton<BuiltInAd> {
public:
  using EndedCallback = std::function<void(bool watchedToEnd)>;
  static void Play(EndedCallback ended) { Show(10, std::move(ended)); }
  static void ShowInterstitial(std::function<void()> closed);  // a short advertisement between matches and menus

  void Close() override { End(false); }

  void OnFrame() override;
  void OnDisable() override { NotifyEnded(false); }  // the scene may change during an advertisement

private:
  static void Show(float seconds, EndedCallback ended);
  void End(bool watchedToEnd);
  void NotifyEnded(bool watchedToEnd);

  std::vector<AdSpot> spots;
  Ref<Image> stage, fighter, ring, bar;
  Ref<Label> headline, line, place, secondsTxt;
  EndedCallback onEnded;
  float length = 10, left = 10;

  SCENE_COMPONENT(BuiltInAd, DynamicUISingleton<BuiltInAd>)
};

class AdBanner : public Component {
public:
  static void SetShown(bool shown);

private:
  SCENE_COMPONENT(AdBanner, Component)
};
