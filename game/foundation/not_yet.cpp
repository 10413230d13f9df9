#include "game/foundation/not_yet.h"

#include <set>

#include "engine/core/log.h"

void NotYet(const std::string& whatIsMissing) {
  static std::set<std::string> told;
  if (told.insert(whatIsMissing).second) LogInfo("Not built yet: " + whatIsMissing);
}
