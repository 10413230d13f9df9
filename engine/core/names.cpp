#include "engine/core/names.h"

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
    const_cast<Component&>(component).ListNames(*names);  // ListNames changes nothing: it only takes addresses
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
