// Builds an atlas for each group of pictures from tools/pictures and tools/story.
#include "tools/pictures/pictures.h"

#include "tools/content_builder/atlas_packer.h"
#include "tools/content_builder/content_plan.h"
#include "tools/story/story.h"

// The icon for the desktop's menu.
static Drawing Icon(Frame& frame) {
  for (const Picture& picture : AvatarPictures().pictures)
    if (picture.name == "Avatars/Common_SquareTexture_VorlankLogo") return frame = picture.frame, picture.draw();
  throw std::runtime_error("The game's icon is missing");
}

static void PlanIcon(ContentPlan& plan) {
  Frame frame;
  const Drawing icon = Icon(frame);
  constexpr double pixels = 256;
  plan.files.push_back(
      {"icon.png", [icon] { return icon.Svg(); },
       [icon, frame](const std::filesystem::path& file) { SavePng(Render(icon, frame, pixels / frame.width), file); }});
}

void PlanPictures(ContentPlan& plan) {
  PlanIcon(plan);
  for (auto groups : {AllPictures, StoryPictures})
    for (const PictureGroup& group : groups())
      plan.files.push_back(Atlas("atlases/" + group.name, [group] { return group; }));
}
