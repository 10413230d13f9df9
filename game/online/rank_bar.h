// The road from one rank to the next, and how far the character has come.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/player_data/player_rank.h"

class RankBar : public Component {
public:
  void Show(PlayerRank rank, int battlePoints);
  Sequence Run(PlayerRank rank, int before, int after);  // the bar follows the points

private:
  Ref<Image> thisRank, filled;
  Ref<Label> numbers;
  Ref<Image> nextRank;  // this and the words may be missing
  Ref<Label> words;

  SCENE_COMPONENT(RankBar, Component)
};
