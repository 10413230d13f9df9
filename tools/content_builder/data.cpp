// Encrypts the JSON files in content/GameData. The encryption depends on the path from which the game reads the file.
#include "engine/json/json_record.h"
#include "engine/resources/files.h"
#include "game/foundation/files/file_keys.h"
#include "game/foundation/files/local_files.h"
#include "tools/content_builder/content_plan.h"

namespace {

// Keeps the keys of the last build, because unchanged files are still encrypted with them.
std::string LoadOrMakeKeys(const std::filesystem::path& build) {
  auto file = build / "settings/file_keys.json";
  auto text = ReadFile(file);
  if (!text) WriteFile(file, *(text = ToJson(FileKeys::Make())));
  FileKeys::Use(*FromJson<FileKeys>(*text));
  return *text;
}

}  // namespace

void PlanData(ContentPlan& plan) {
  std::string keys = LoadOrMakeKeys(plan.build);
  for (const auto& source : plan.Sources("GameData", ".json")) {
    std::string path = source.lexically_relative(plan.source).generic_string();
    plan.files.push_back({path, [=] { return keys + ReadFile(source).value(); },
                          [=](const std::filesystem::path& file) {
                            WriteFile(file, ZTK::IO::ReadOnlyDataFile::Pack(ReadFile(source).value(), path));
                          }});
  }
}
