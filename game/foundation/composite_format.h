// "{0} of {1}" with its values: each number in braces stands for the value at that place, doubled braces for one.
#pragma once
#include <stdexcept>
#include <string>
#include <vector>

struct FormatError : std::runtime_error {
  using std::runtime_error::runtime_error;
};
std::string CompositeFormat(const std::string& format, const std::vector<std::string>& values);  // throws FormatError
