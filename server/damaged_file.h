// Thrown when one of the server's files is damaged or missing. The message names the file and the reason.
#pragma once
#include <stdexcept>
#include <string>

struct DamagedFile : std::runtime_error {
  std::string file;
  DamagedFile(const std::string& file, const std::string& why)
      : std::runtime_error(file + " can't be used: " + why), file(file) {}
};
