// Tells what was achieved: opens on the title below its lettering, where it covers no button or number, stays a while
// or until the player goes on, and makes room for the next one: each is told once. A touch opens the list.
#pragma once
#include <deque>

#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/of_player.h"
#include "game/player_data/achievement_ids.h"

class AchievementBanner : public Component {
public:
  static void Announce(AchievementIds id);

  void OnCreate() override;
  void OnFrame() override;

private:
  void ShowNext();
  void GiveWay();

  static inline OfPlayer<std::deque<AchievementIds>> waiting;
  Ref<Node> card, medal, reward;
  Ref<Image> picture;
  Ref<Label> title, how;
  std::vector<Ref<Node>> stars;
  std::vector<std::string> scenesWithRoom;
  Ref<Clip> sound;
  Sequence way;
  double quietUntil = 0;  // the next screen or panel is seen first
  double shownSince = 0;
  AchievementIds shown{};

  SCENE_COMPONENT(AchievementBanner, Component)
};
