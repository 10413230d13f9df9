#include "engine/resources/lines.h"

#include <sstream>
#include <stdexcept>

void ReadLines(const std::string& text, const std::string& file, const std::function<void(const std::string&)>& read) {
  std::istringstream lines(text);
  int number = 0;
  for (std::string line; std::getline(lines, line);) {
    number++;
    if (size_t comment = line.find("# "); comment != line.npos) line.resize(comment);
    try {
      read(line);
    } catch (const std::runtime_error& fault) {
      throw std::runtime_error(file + ":" + std::to_string(number) + ": " + fault.what());
    }
  }
}
