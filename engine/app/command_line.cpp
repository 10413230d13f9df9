#include "engine/app/command_line.h"

#include <stdexcept>

#include "engine/core/read_number.h"

void CommandLine::Add(std::string name, std::string value, std::string help,
                      std::function<void(const std::string&)> set) {
  switches.push_back({std::move(name), std::move(value), std::move(help), std::move(set)});
}
void CommandLine::Add(const std::string& name, const std::string& value, const std::string& help, std::string& place) {
  Add(name, value, help, [&place](const std::string& text) { place = text; });
}
void CommandLine::Add(const std::string& name, const std::string& value, const std::string& help, float& place) {
  Add(name, value, help, [&place, name](const std::string& text) {
    auto number = ReadNumber<float>(text);
    if (!number) throw std::invalid_argument(name + " wants a number, not \"" + text + "\".");
    place = *number;
  });
}
void CommandLine::Add(const std::string& name, const std::string& help, bool& place) {
  Add(name, "", help, [&place](const std::string&) { place = true; });
}

std::vector<std::string> CommandLine::Read(std::span<const char* const> words) const {
  std::vector<std::string> rest;
  for (size_t i = 0; i < words.size(); i++) {
    std::string word = words[i];
    if (!word.starts_with("-")) {
      rest.push_back(word);
      continue;
    }
    size_t equals = word.find('=');
    const Switch& found = Find(word.substr(0, equals));
    std::string value;
    if (equals != std::string::npos) value = word.substr(equals + 1);
    else if (!found.value.empty()) {
      if (i + 1 == words.size()) throw std::invalid_argument(found.name + " wants " + found.value + " behind it.");
      value = words[++i];
    }
    found.set(value);
  }
  return rest;
}

const Switch& CommandLine::Find(const std::string& name) const {
  for (const Switch& known : switches)
    if (known.name == name) return known;
  throw std::invalid_argument("There is no switch " + name + "; --help lists those there are.");
}

std::string CommandLine::Help() const {
  std::string text;
  for (const Switch& known : switches) {
    std::string left = "  " + known.name + " " + known.value;
    left.resize(std::max<size_t>(left.size() + 1, 24), ' ');
    text += left + known.help + "\n";
  }
  return text;
}
