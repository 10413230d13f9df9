// The kit that all screens are built from, and the gallery's pages.
#include "engine/core/testing.h"
#include "engine/graphics/camera.h"
#include "engine/scene/content_check.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/toggle.h"

TEST(Kit, KitAndGalleryHaveNoContentErrorsAtAnyScreenSize) {
  std::vector<std::function<void()>> screens;
  for (Vec2 size : {Vec2{1280, 960}, Vec2{1280, 720}, Vec2{1680, 720}})
    screens.push_back([size] { screenSize = size; });
  for (const char* folder : {"Kit", "Gallery"})
    EXPECT_EQ(CheckContent(folder, screens), std::vector<std::string>()) << folder;
}

TEST(Kit, ControlsAreLargeEnoughToTouch) {
  auto canvas = (new Node("Canvas"))->Add<Canvas>();
  for (auto& name : TemplateNames()) {
    if (!name.starts_with("Kit/")) continue;
    Node* made = Instantiate(name, canvas->node);
    for (auto control : made->AllInChildren<Control>(true)) {
      Vec2 size = control->node->LocalBox().Size();
      // Scroll bars may be small, because lists also scroll when they are dragged.
      bool helper = control->GetType().name == std::string("ScrollBar");
      EXPECT_TRUE(helper || (size.x >= 88 && size.y >= 88)) << name << ": " << control->Describe();
    }
  }
}

TEST(Gallery, EachTabOpensItsPage) {
  screenSize = {1280, 720};
  LoadScene("Gallery");
  RunFrames(40);
  for (auto tab : FindNode("Tabs")->AllInChildren<Toggle>()) {
    Vec2 place = ScreenBox(tab->node).Middle();
    input->Down(0, place), RunFrames(1), input->Up(0), RunFrames(60);
    std::vector<std::string> open;
    for (Node* page : FindNode("Pages")->Children())
      if (page->Active()) open.push_back("Tab" + page->name);
    EXPECT_EQ(open, std::vector{tab->node->name});
  }
}
