#include "game/battle_model/hud/turn_single_player_elements_off.h"

#include "engine/motion/moves.h"
#include "game/foundation/character_global_info.h"

void TurnSinglePlayerElementsOff::OnCreate() {
  if (Character_GlobalInfo::gameMode == GameMode::PVP_LOCAL)
    MoveY(SpecialBallHolder.Get(), SpecialBallHolder->rect->position.y - 500, 1);
  Call(&TurnSinglePlayerElementsOff::HideScoreBorder, 0.1f);
}

SCENE_NAMES(TurnSinglePlayerElementsOff, ScoreBorder, SpecialBallHolder)
