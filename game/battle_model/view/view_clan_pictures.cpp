#include "game/battle_model/view/view_clan_pictures.h"

View_ClanPictures::OfClan View_ClanPictures::PicturesOf(CharacterClan clan) const {
  struct Bases {
    const Ref<Picture>&inactive, &ink;
    const std::vector<Ref<Picture>>& active;
  };
  const Bases all[] = {{IkaInactiveBase, RozAzOr_Sprite_HomeBase_Ika, IkaActiveBase},
                       {TakoInactiveBase, RozAzOr_Sprite_HomeBase_Tako, TakoActiveBase},
                       {SpecialInactiveBase, RozAzOr_Sprite_HomeBase_Mermaid, SpecialActiveBase},
                       {SharkInactiveBase, RozAzOr_Sprite_HomeBase_Shark, SharkActiveBase}};
  const size_t index = size_t(clan);
  const Bases& bases = all[index];
  return {BattleGridColors[index],
          PuzzleGridColors[clan == CharacterClan::IKA ? 0 : 1],
          PlayerNameBackingStrips[index],
          bases.inactive,
          bases.ink,
          bases.active};
}
