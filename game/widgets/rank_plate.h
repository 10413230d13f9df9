// A player's rank on the plate of their clan.
#pragma once
#include "engine/ui/image.h"
#include "game/foundation/character_name_id.h"
#include "game/player_data/player_rank.h"

class RankPlate : public Component {
public:
  void Show(PlayerRank rank, CharacterClan clan) { Dress(*plate, *medal, *level, rank, clan); }
  static void Dress(Image& plate, Image& medal, Image& level, PlayerRank rank, CharacterClan clan);

private:
  Ref<Image> plate, medal, level;  // high ranks have a medal, the others a level

  SCENE_COMPONENT(RankPlate, Component)
};
