#include "game/widgets/loading_duel.h"

#include "game/foundation/character_global_info.h"
#include "game/foundation/loading_screen_controller.h"
#include "game/player_data/choices.h"
#include "game/widgets/wait_skipping.h"

static Global<double> readUntil{0};  // the real time until which the player is reading the card
SET_HOOK(LoadingScreenController::isPlayerReading, LoadingDuel::IsPlayerReading)

bool LoadingDuel::IsPlayerReading() {
  if (now.real < readUntil && WaitSkipping::IsOn()) readUntil = 0;
  return now.real < readUntil;
}

void LoadingDuel::OnEnable() {
  static constexpr double FALLING = 0.5, READING = 1.5;  // seconds: the curtain falls, then the card can be read
  readUntil = now.real + FALLING + READING;
  WaitSkipping::ResetUnlessKept();
  auto text = [](CharacterNameID fighter, const char* which) { return "LK.Character." + NameOf(fighter) + which; };
  const auto player = Character_GlobalInfo::GetMainPlayer().ID, opponent = Character_GlobalInfo::GetOpponentPlayer().ID;
  const bool flipped = PlayerStandsRight();
  left->Show(flipped ? opponent : player);
  right->Show(flipped ? player : opponent);
  leftName->text = text(flipped ? opponent : player, ".name");
  rightName->text = text(flipped ? player : opponent, ".name");
  about->text = text(opponent, ".characterDescription");
  face->Setup(opponent, true);
}

SCENE_NAMES(LoadingDuel, left, right, leftName, rightName, about, face)
