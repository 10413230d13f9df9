// A banner that announces new achievements, one after the other. It opens on the title screen, where it covers no
// button. It closes after a few seconds, or when another screen or dialog opens. Touching it opens the list of
// achievements.
#pragma once
#include <deque>

#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/player_global.h"
#include "game/player_data/achievement_ids.h"

class AchievementBanner : public Component {
public:
  static void Announce(AchievementIds id);

  void OnCreate() override;
  void OnFrame() override;

private:
  void ShowNext();
  void CloseEarly();

  static inline PlayerGlobal<std::deque<AchievementIds>> waiting;
  Ref<Node> card, medal, reward;
  Ref<Image> picture;
  Ref<Label> title, how;
  std::vector<Ref<Node>> stars;
  std::vector<std::string> allowedScenes;
  Ref<Clip> sound;
  Sequence animation;
  double quietUntil = 0;  // after a scene change or a dialog, no banner opens before this time
  double shownSince = 0;
  AchievementIds shown{};

  SCENE_COMPONENT(AchievementBanner, Component)
};
