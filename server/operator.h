// The commands that an operator gives: "./server.sh off-boards ANN".
#pragma once
#include <string>
#include <vector>

struct ServerSettings;

namespace Backend {

extern const char* const OperatorHelp;

// Runs the command words[0]. Returns the program's exit code; throws with a reason if it can't.
int RunOperatorCommand(const ServerSettings& settings, const std::vector<std::string>& words);

}  // namespace Backend
