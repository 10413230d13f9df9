// The commands that an operator gives: "./server.sh off-boards ANN".
#pragma once
#include <string>
#include <vector>

struct ServerSettings;

namespace Backend {

// Where the settings are explained, for whoever has started the server as `program`: "./server.sh", or the installed
// one.
std::string SettingsFile(const std::string& program);

// Runs the command words[0]. Returns the program's exit code; throws with a reason if it can't. `program` is the name
// by which the operator has called it, for the help.
int RunOperatorCommand(const ServerSettings& settings, const std::vector<std::string>& words,
                       const std::string& program = "./server.sh");

}  // namespace Backend
