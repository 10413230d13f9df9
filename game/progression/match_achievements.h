// What the end of a match earns that no record counts. Every kind of battle tells it the same way, after its records.
#pragma once
#include "game/foundation/character_name_id.h"
#include "game/foundation/game_mode.h"

struct MatchEnding {
  GameMode mode = GameMode::NA;
  CharacterNameID character = CharacterNameID::UNKNOWN;  // the player's
  bool won = false, lost = false;
  int bubblesLeft = 0;
  bool filledForCharacter = false;  // the finisher's ink won over a stage's fighter
};

void GrantMatchAchievements(const MatchEnding& ending);
void CountAchievements();  // what the records have come to; it may open a page of its own
