#include "game/widgets/loading_duel.h"

#include "game/foundation/character_global_info.h"
#include "game/foundation/loading_screen_controller.h"
#include "game/widgets/skipped_by_touch.h"

static Global<double> readUntil{0};  // real time
SET_HOOK(LoadingScreenController::isBeingRead, LoadingDuel::IsBeingRead)

bool LoadingDuel::IsBeingRead() {
  if (now.real < readUntil && Haste::On()) readUntil = 0;
  return now.real < readUntil;
}

void LoadingDuel::OnEnable() {
  static constexpr double FALLS = 0.5, READ = 1.5;  // seconds
  readUntil = now.real + FALLS + READ;
  Haste::Enter();
  const CharacterInfo left = Character_GlobalInfo::GetMainPlayer(), right = Character_GlobalInfo::GetOpponentPlayer();
  own->Show(left.ID);
  opponent->Show(right.ID);
  ownName->text = "LK.Character." + NameOf(left.ID) + ".name";
  opponentName->text = "LK.Character." + NameOf(right.ID) + ".name";
  about->text = "LK.Character." + NameOf(right.ID) + ".characterDescription";
  face->Setup(right.ID, true);
}

SCENE_NAMES(LoadingDuel, own, opponent, ownName, opponentName, about, face)
