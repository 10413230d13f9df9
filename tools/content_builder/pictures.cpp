// The pictures of tools/pictures and of the story, an atlas for each group.
#include "tools/pictures/pictures.h"

#include "tools/content_builder/atlas_packer.h"
#include "tools/content_builder/content_plan.h"
#include "tools/story/story.h"

void PlanPictures(ContentPlan& plan) {
  for (auto groups : {AllPictures, StoryPictures})
    for (const PictureGroup& group : groups())
      plan.files.push_back({"atlases/" + group.name + ".atlas", [group] { return AtlasIngredients(group); },
                            [group](const std::filesystem::path& file) { MakeAtlas(group, file); }});
}
