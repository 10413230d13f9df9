#include "game/progression/adventure_level_data.h"

#include "game/foundation/not_yet.h"

int AdventureLevelDataCollection::GetCurrentStarsByScore(int) {
  NotYet("the scores that earn stars in the adventure");
  return 0;
}
