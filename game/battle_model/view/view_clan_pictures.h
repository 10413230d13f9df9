// Pictures of the battle's screen that differ by clan. The battle's scene sets them as fields of View_Core.
#pragma once
#include <vector>

#include "engine/core/object.h"
#include "game/foundation/character_name_id.h"

class Picture;

class View_ClanPictures {
public:
  struct OfClan {
    const Ref<Picture>&board, &puzzleBoard, &namePlate;
    const Ref<Picture>&inactiveBase, &inkBase;
    const std::vector<Ref<Picture>>& activeBases;  // by speed level; the last one is for breaking a stun
  };
  OfClan PicturesOf(CharacterClan clan) const;

protected:
  std::vector<Ref<Picture>> BattleGridColors, PlayerNameBackingStrips;  // by clan
  std::vector<Ref<Picture>> PuzzleGridColors;  // two pictures: for squids, and for all other clans
  Ref<Picture> IkaInactiveBase, TakoInactiveBase, SpecialInactiveBase, SharkInactiveBase;
  std::vector<Ref<Picture>> IkaActiveBase, TakoActiveBase, SpecialActiveBase, SharkActiveBase;
  Ref<Picture> RozAzOr_Sprite_HomeBase_Ika, RozAzOr_Sprite_HomeBase_Tako, RozAzOr_Sprite_HomeBase_Mermaid,
      RozAzOr_Sprite_HomeBase_Shark;
};
