// Builds for each fighter the atlases of its animations and portraits, and the file that lists them.
#include "engine/json/json_record.h"
#include "engine/resources/files.h"
#include "tools/characters/bundles.h"
#include "tools/content_builder/atlas_packer.h"
#include "tools/content_builder/content_plan.h"

void PlanCharacters(ContentPlan& plan) {
  auto add = [&](const std::string& path, std::function<PictureGroup()> pictures) {
    plan.files.push_back(Atlas(path, std::move(pictures)));
  };
  add("characters/effects", FighterEffectPictures);
  add("characters/faces", FacePictures);
  for (const Fighter& fighter : Cast()) {
    const std::string path = BundlePath(fighter);
    add(path, [&fighter] { return MovementPictures(fighter); });
    add(path + "_selection", [&fighter] { return SelectionPictures(fighter); });
    add(path + "_portraits", [&fighter] { return PortraitPictures(fighter); });
    add(path + "_profile", [&fighter] { return ProfilePictures(fighter); });
    auto list = [&fighter] { return ToJson(BundleFile(fighter)); };
    plan.files.push_back({path + ".json", list, [=](const std::filesystem::path& file) { WriteFile(file, list()); }});
  }
}
