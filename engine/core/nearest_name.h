// Helps whoever mistyped a name.
#pragma once
#include <string>
#include <vector>

// The end of a message: "; did you mean "speed"?", or "; there is speed, target" when nothing is near and there are
// few.
std::string Suggest(const std::string& word, const std::vector<std::string>& known);
