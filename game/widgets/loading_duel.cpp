#include "game/widgets/loading_duel.h"

#include "game/foundation/character_global_info.h"

void LoadingDuel::OnEnable() {
  const CharacterInfo left = Character_GlobalInfo::GetMainPlayer(), right = Character_GlobalInfo::GetOpponentPlayer();
  own->Show(left.ID);
  opponent->Show(right.ID);
  ownName->text = "LK.Character." + NameOf(left.ID) + ".name";
  opponentName->text = "LK.Character." + NameOf(right.ID) + ".name";
  about->text = "LK.Character." + NameOf(right.ID) + ".characterDescription";
  face->Setup(right.ID, true);
}

SCENE_NAMES(LoadingDuel, own, opponent, ownName, opponentName, about, face)
