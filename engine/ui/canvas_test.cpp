#include "engine/ui/canvas.h"

#include "engine/ui/clip.h"
#include "engine/ui/group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/testing.h"

class DrawingTest : public CanvasTest {
protected:
  PlainLabel* Write(const std::string& text, Vec2 place, Node* parent = nullptr) {
    auto label = Put<PlainLabel>(text, place, {100, 100}, parent);
    label->text = text;
    return label;
  }
  std::string Drawn() {
    RunFrames(1);
    PlainPainter painter;
    canvas->Draw(painter);
    return painter.notes;
  }
};

TEST_F(DrawingTest, CanvasDrawsBackToFrontAndSkipsInvisibleNodes) {
  auto a = Write("a", {0, 0}), b = Write("b", {0, 0});
  Write("a1", {0, 0}, a->node);
  EXPECT_EQ(Drawn(), "a a1 b ");
  a->node->SetAsLast();
  EXPECT_EQ(Drawn(), "b a a1 ");
  auto group = a->node->Add<Group>();
  group->opacity = 0.5f;
  EXPECT_EQ(Drawn(), "b a~ a1~ ");
  group->opacity = 0;
  EXPECT_EQ(Drawn(), "b ");
  b->node->rect->position.x = 2000;
  EXPECT_EQ(Drawn(), "");
  b->node->rect->position.x = 0;
  b->Enable(false);
  group->opacity = 1, a->node->Child(0)->SetActive(false);
  EXPECT_EQ(Drawn(), "a ");
}

TEST_F(DrawingTest, GraphicMovesAndTurnsWithItsParent) {
  auto panel = Put("panel", {0, 0}, {400, 400});
  auto label = Write("label", {100, 0}, panel);
  RunFrames(1);
  panel->SetActive(false);
  panel->rect->position = {50, 60};
  RunFrames(1);
  panel->SetActive(true);
  RunFrames(1);
  EXPECT_EQ(canvas->GraphicAt({150, 60}), label);
  panel->angle = 90;
  RunFrames(1);
  EXPECT_EQ(canvas->GraphicAt({50, 160}), label);
  EXPECT_EQ(canvas->GraphicAt({180, 60}), nullptr);
}

TEST_F(DrawingTest, CanvasFollowsItsCameraInTheWorld) {
  auto camera = (new Node("Camera"))->Add<Camera>();
  camera->node->position = {100, 50};
  auto label = Write("label", {360, 0});
  RunFrames(1);
  Vec2 place = label->node->WorldPosition();  // 10 world units are as large as 720 canvas units
  EXPECT_NEAR(place.x, 105, 0.001f);
  EXPECT_NEAR(place.y, 50, 0.001f);
  EXPECT_NEAR(canvas->FromWorld({105, 50}).x, 360, 0.01f);
  EXPECT_NEAR(canvas->ToWorld({360, 0}).x, 105, 0.001f);
  camera->size = 10, camera->node->angle = 90;
  RunFrames(1);
  EXPECT_NEAR(label->node->WorldPosition().y, 60, 0.001f);
}

TEST_F(DrawingTest, ScrollViewDrawsOnlyVisibleRows) {
  auto view = Put<ScrollView>("view", {0, 0}, {200, 200});
  auto content = Put("content", {0, 0}, {200, 3000}, view->node);
  for (int i = 0; i < 30; i++) Write(std::to_string(i), {0, 1450.0f - 100 * i}, content);
  view->SetPosition({0, 1});
  EXPECT_EQ(Drawn(), "clip( 0 1 2 ) ");
}

TEST_F(DrawingTest, MaskClipsItsChildren) {
  auto shape = Write("shape", {0, 0});
  auto mask = shape->node->Add<Mask>();
  Write("face", {0, 0}, shape->node);
  Write("after", {0, 0});
  EXPECT_EQ(Drawn(), "mask: shape ( face ) after ");
  mask->showPicture = true;
  EXPECT_EQ(Drawn(), "shape mask: shape ( face ) after ");
}
