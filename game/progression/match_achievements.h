// Unlocks achievements after a match. Some depend on how it ended, the others on counters in the player's record.
#pragma once
#include "game/foundation/character_name_id.h"
#include "game/foundation/game_mode.h"

struct MatchEnding {
  GameMode mode = GameMode::NA;
  CharacterNameID character = CharacterNameID::UNKNOWN;  // the player's fighter
  bool won = false, lost = false;
  int bubblesLeft = 0;
  bool filledForCharacter = false;  // this match's finisher filled the stage's ink meter, which unlocked a fighter
};

void GrantMatchAchievements(const MatchEnding& ending);  // unlocks achievements that depend on the match's end
void CheckAchievements();  // unlocks achievements that depend on counters; may open a panel with a new fighter
