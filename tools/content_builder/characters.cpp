// The fighters: for each one its movements, its portraits, and the file that lists them.
#include "engine/json/json_record.h"
#include "engine/resources/files.h"
#include "tools/characters/bundles.h"
#include "tools/content_builder/atlas_packer.h"
#include "tools/content_builder/content_plan.h"

void PlanCharacters(ContentPlan& plan) {
  auto atlas = [&](const std::string& path, std::function<PictureGroup()> pictures) {
    plan.files.push_back({path + ".atlas", [=] { return AtlasIngredients(pictures()); },
                          [=](const std::filesystem::path& file) { MakeAtlas(pictures(), file); }});
  };
  atlas("characters/effects", SharedPictures);
  atlas("characters/faces", FacePictures);
  for (const Fighter& fighter : Cast()) {
    std::string path = BundlePath(fighter);
    auto id = fighter.id;
    atlas(path, [=] { return MovementPictures(FighterOf(id)); });
    atlas(path + "_selection", [=] { return SelectionPictures(FighterOf(id)); });
    atlas(path + "_portraits", [=] { return PortraitPictures(FighterOf(id)); });
    atlas(path + "_profile", [=] { return ProfilePictures(FighterOf(id)); });
    auto list = [=] { return ToJson(BundleFile(FighterOf(id))); };
    plan.files.push_back({path + ".json", list, [=](const std::filesystem::path& file) { WriteFile(file, list()); }});
  }
}
