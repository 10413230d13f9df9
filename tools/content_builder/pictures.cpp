// The pictures of tools/pictures, an atlas for each group.
#include "tools/pictures/pictures.h"
#include "tools/content_builder/atlas_packer.h"
#include "tools/content_builder/content_plan.h"

void PlanPictures(ContentPlan& plan) {
  for (const PictureGroup& group : AllPictures())
    plan.files.push_back({"atlases/" + group.name + ".atlas", [group] { return AtlasIngredients(group); },
                          [group](const std::filesystem::path& file) { MakeAtlas(group, file); }});
}
