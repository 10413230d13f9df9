// Of a database that is damaged in some places nearly all can still be read.
#pragma once
#include <string>

namespace Backend {

// Brings a copy up to what its original has become since, all at once. Rows that lay on pages which can't be read stay
// in it as they are. Nobody else may use the two.
void Salvage(const std::string& copy, const std::string& damaged);

}  // namespace Backend
