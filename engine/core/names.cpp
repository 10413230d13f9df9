#include "engine/core/names.h"

#include <charconv>
#include <cstdio>
#include <cstdlib>

#include "engine/core/component.h"

namespace {
struct Types {
  std::vector<const Type*> all;
  std::unordered_map<std::string_view, const Type*> byName;
  std::unordered_map<const Type*, std::unique_ptr<Names>> names;
};
Types& TheTypes() {
  static auto& types = *new Types;
  return types;
}

// Reads numbers parted by blanks; says how many there were, -1 for anything else.
int ParseNumbers(std::string_view text, float* values, int most) {
  const char *at = text.data(), *end = at + text.size();
  for (int count = 0;; count++) {
    while (at < end && *at == ' ') at++;
    if (at == end) return count;
    if (count == most) return -1;
    auto [next, error] = std::from_chars(at, end, values[count]);
    if (error != std::errc() || (next < end && *next != ' ')) return -1;
    at = next;
  }
}

std::string Shortest(float value) {
  char text[32];
  return {text, std::to_chars(text, text + sizeof text, value).ptr};
}
}  // namespace

bool AddType(const Type* type) {
  auto& types = TheTypes();
  if (!types.byName.emplace(type->name, type).second) {
    std::fprintf(stderr, "Two component classes are called %s.\n", type->name);
    std::abort();
  }
  types.all.push_back(type);
  return true;
}

const Type* FindType(std::string_view name) {
  auto found = TheTypes().byName.find(name);
  return found == TheTypes().byName.end() ? nullptr : found->second;
}

const std::vector<const Type*>& AllTypes() { return TheTypes().all; }

const Names& NamesOf(const Component& component) {
  auto& names = TheTypes().names[&component.GetType()];
  if (!names) {
    names = std::make_unique<Names>(&component);
    const_cast<Component&>(component).ListNames(*names);  // it only takes addresses
  }
  return *names;
}

const Names::Field* Names::FindField(std::string_view name) const {
  for (auto& field : fields)
    if (field.name == name) return &field;
  return nullptr;
}

const Names::Method* Names::FindMethod(std::string_view name) const {
  for (auto& method : methods)
    if (method.name == name) return &method;
  return nullptr;
}

void Names::Copy(const void* from, void* to, const CopyMap& map) const {
  for (auto& field : fields) field.ops->copy(field.In(from), field.In(to), map);
}

void CallByName(Node& node, const std::string& method, int number) {
  std::vector<std::shared_ptr<SceneCall>> calls;
  for (auto& component : node.state.components)
    if (auto found = NamesOf(*component).FindMethod(method))
      calls.push_back(found->bind(component.get(), nullptr, &typeid(int)));
  if (calls.empty()) throw std::runtime_error(Path(&node) + " has no method \"" + method + "\"");
  for (auto& call : calls) call->Run(&number);
}

std::string EnumNames::Find(int value) const {
  for (auto& [name, known] : all)
    if (known == value) return name;
  return "";
}

std::optional<int> EnumNames::Find(std::string_view name) const {
  for (auto& [known, value] : all)
    if (known == name) return value;
  return std::nullopt;
}

bool ParseText(std::string_view text, Vec2& value) {
  float parts[2];
  int count = ParseNumbers(text, parts, 2);
  if (count < 1) return false;
  value = {parts[0], parts[count - 1]};
  return true;
}

bool ParseText(std::string_view text, Box& value) {
  float parts[4];
  if (ParseNumbers(text, parts, 4) != 4) return false;
  value = {{parts[0], parts[1]}, {parts[2], parts[3]}};
  return true;
}

bool ParseText(std::string_view text, Color& value) {
  if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
  uint32_t hex;
  auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), hex, 16);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  value = Color::Hex(text.size() == 7 ? hex << 8 | 0xff : hex);
  return true;
}

double AsWritten(float value) { return std::strtod(Shortest(value).c_str(), nullptr); }

std::string FormatText(Vec2 value) { return Shortest(value.x) + " " + Shortest(value.y); }

std::string FormatText(const Box& value) { return FormatText(value.min) + " " + FormatText(value.max); }

std::string FormatText(const Color& value) {
  auto byte = [](float part) { return unsigned(std::lround(std::clamp(part, 0.0f, 1.0f) * 255)); };
  char text[10];
  std::snprintf(text, sizeof text, "#%02X%02X%02X%02X", byte(value.r), byte(value.g), byte(value.b), byte(value.a));
  return text;
}
