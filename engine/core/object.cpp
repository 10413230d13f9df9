#include "engine/core/object.h"

#include <cxxabi.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>
#include <vector>

namespace {
struct Slots {
  std::vector<uint32_t> free;
  uint32_t last = 0;
};
Slots& AllSlots() {
  static auto& slots = *new Slots;  // outlives every static object
  return slots;
}
uint32_t TakeSlot() {
  auto& slots = AllSlots();
  if (slots.free.empty()) {
    if (slots.last + 1 == mostObjects) throw std::length_error("too many objects at once");
    return ++slots.last;
  }
  uint32_t slot = slots.free.back();
  slots.free.pop_back();
  return slot;
}
}  // namespace

Object::Object() : slot(TakeSlot()) { ++objectGenerations[slot]; }

Object::~Object() {
  EndRefs();
  AllSlots().free.push_back(slot);
}

void Object::EndRefs() { ++objectGenerations[slot]; }

std::string Object::Describe() const { return PlainName(typeid(*this)); }

std::string PlainName(const std::type_info& type) {
  int status;
  std::unique_ptr<char, void (*)(void*)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, &status), std::free);
  return name ? name.get() : type.name();
}

void ThrowMissing(const std::type_info& type, bool destroyed) {
  throw std::runtime_error(PlainName(type) + (destroyed ? " is destroyed" : " is not set"));
}
