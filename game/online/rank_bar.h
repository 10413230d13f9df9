// A progress bar from the current rank to the next one.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/player_data/player_rank.h"

class RankBar : public Component {
public:
  void Show(PlayerRank rank, int battlePoints);
  Sequence Run(PlayerRank rank, int before, int after);  // animates from `before` to `after` points

private:
  Ref<Image> thisRank, filled;
  Ref<Label> numbers;
  Ref<Image> nextRank;  // optional, as is `words`
  Ref<Label> words;

  SCENE_COMPONENT(RankBar, Component)
};
