// Marks a call into something that isn't built yet: it answers as it would for a player without that thing.
// Logged once for each text; `grep -rn 'NotYet(' game services` lists what is owed.
#pragma once
#include <string>

void NotYet(const std::string& whatIsMissing);
