#include "game/tutorial/instruction_collection.h"

#include "engine/core/log.h"
#include "game/foundation/json_asset.h"

std::unique_ptr<InstructionCollection> LoadAsset(const std::string& path, InstructionCollection*) {
  return LoadJsonAsset<InstructionCollection>(path);
}

InstructionCollection& InstructionCollection::instance() {
  return Catalogue<InstructionCollection>("InstructionCollection");
}

Picture* InstructionCollection::GetById(int id) {
  auto& items = instance().items;
  if (id >= 0 && size_t(id) < items.size()) return items[size_t(id)].Get();
  LogError("Cannot find item by id " + std::to_string(id) + " in Instruction Collection");
  return nullptr;
}

Picture* InstructionCollection::GetByName(const std::string& name) {
  for (auto& picture : instance().items)
    if (picture && picture->path.ends_with("/" + name)) return picture.Get();
  LogError("Cannot find item by name " + name + " in Instruction Collection");
  return nullptr;
}
