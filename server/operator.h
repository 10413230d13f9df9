// The commands that an operator gives: "./server.sh off-boards ANN".
#pragma once
#include <string>
#include <vector>

struct ServerSettings;

namespace Backend {

// The path of the example settings, which explain each setting. It depends on how the operator started the server: as
// "./server.sh", or as the installed program.
std::string SettingsFile(const std::string& program);

// Runs the command arguments[0]. Returns the program's exit code; throws with a reason if it can't. `program` is the
// name under which the operator started it, for the help text.
int RunOperatorCommand(const ServerSettings& settings, const std::vector<std::string>& arguments,
                       const std::string& program = "./server.sh");

}  // namespace Backend
