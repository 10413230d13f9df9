// Of a database that is damaged in some places nearly all can still be read.
#pragma once
#include <string>

namespace Backend {

// Adds to a copy whatever can still be read of its damaged original, which is newer. It loses nothing by that: what was
// deleted since comes back, but no session that has ended. Nobody else may use the two.
void Salvage(const std::string& copy, const std::string& damaged);

}  // namespace Backend
