#include "engine/ui/crowded.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/testing.h"

class LayoutTest : public CanvasTest {
protected:
  std::vector<Node*> Fill(Node* parent, int count, Vec2 size) {
    std::vector<Node*> all;
    for (int i = 0; i < count; i++) all.push_back(Put(std::to_string(i), {0, 0}, size, parent));
    return all;
  }
  static Box In(Node* parent, Node* child) {  // the child's box, measured from the parent's lower left corner
    Vec2 corner = ScreenBox(parent).min;
    Box box = ScreenBox(child);
    return Rounded({box.min - corner, box.max - corner});
  }
};

TEST_F(LayoutTest, CanvasSizeFollowsTheScreensAspectRatio) {
  struct {
    Vec2 screen;
    Canvas::Fit fit;
    Vec2 size;
  } cases[] = {{{1920, 1080}, Canvas::Fit::All, {1280, 720}},
               {{1024, 768}, Canvas::Fit::All, {1280, 960}},
               {{2520, 1080}, Canvas::Fit::All, {1680, 720}},
               {{2520, 1080}, Canvas::Fit::Width, {1280, 548.57f}},
               {{3840, 1080}, Canvas::Fit::Width, {1950.48f, 548.57f}}};
  for (auto& one : cases) {
    screenSize = one.screen, canvas->fit = one.fit;
    RunFrames(1);
    EXPECT_NEAR(canvas->Size().x, one.size.x, 0.01f) << one.screen.x;
    EXPECT_NEAR(canvas->Size().y, one.size.y, 0.01f) << one.screen.x;
  }
}

TEST_F(LayoutTest, PositionsInAColumnAreUpToDateWheneverTheyAreRead) {
  auto panel = Put("panel", {0, 0}, {400, 500});
  auto layout = panel->Add<VerticalLayout>();
  layout->padding = {{10, 20}, {30, 40}}, layout->spacing = 5;
  auto rows = Fill(panel, 3, {100, 50});
  EXPECT_EQ(In(panel, rows[1]), (Box{{10, 500 - 40 - 105}, {110, 500 - 40 - 55}}));
  rows[0]->SetActive(false);
  EXPECT_EQ(In(panel, rows[1]).max.y, 460) << "the remaining rows move up";
  Destroy(rows[1]);
  EXPECT_EQ(In(panel, rows[2]).max.y, 460);
  layout->Enable(false);
  rows[0]->SetActive(true);
  EXPECT_EQ(In(panel, rows[2]).max.y, 460) << "a disabled layout moves nothing";
}

TEST_F(LayoutTest, RowGivesTheRemainingWidthToGrowingChildren) {
  auto panel = Put("panel", {0, 0}, {400, 100});
  auto layout = panel->Add<HorizontalLayout>();
  layout->setWidths = layout->setHeights = true, layout->spacing = 10;
  auto cells = Fill(panel, 2, {0, 0});
  auto label = cells[0]->Add<PlainLabel>();
  label->text = "12345";
  cells[1]->Add<LayoutSize>()->grow = {1, 0};
  EXPECT_EQ(In(panel, cells[0]), (Box{{0, 0}, {50, 100}}));
  EXPECT_EQ(In(panel, cells[1]), (Box{{60, 0}, {400, 100}}));
  label->text = "1234567890";
  EXPECT_EQ(In(panel, cells[1]).min.x, 110);
  label->text = std::string(100, 'x');
  EXPECT_EQ(In(panel, cells[0]), (Box{{0, 0}, {390, 100}})) << "a text that is too long gets the room there is";
  label->text = "";
  EXPECT_EQ(In(panel, cells[1]).min.x, 0) << "an empty text takes no room and no gap";
}

TEST_F(LayoutTest, ListHeightFollowsItsRows) {
  auto list = Put("list", {0, 0}, {300, 10});
  list->rect->pivot = {0.5f, 1};
  auto layout = list->Add<VerticalLayout>();
  layout->hugHeight = true;
  auto inner = Put("inner", {0, 0}, {300, 10}, list);
  inner->Add<GridLayout>()->hugHeight = true;
  Fill(inner, 7, {1, 1});  // three rows, since three cells of 100 x 100 fit side by side
  EXPECT_EQ(list->LocalBox().Size().y, 300);
  RunFrames(1);
  EXPECT_EQ(ScreenBox(list).max.y, 360) << "it grows downwards from its pivot";
}

TEST_F(LayoutTest, GridFillsFromTheUpperLeft) {
  auto panel = Put("panel", {0, 0}, {500, 500});
  auto grid = panel->Add<GridLayout>();
  grid->columns = 10, grid->spacing = {4, 4}, grid->cell = {46, 46};
  auto cells = Fill(panel, 12, {1, 1});
  EXPECT_EQ(In(panel, cells[11]), (Box{{50, 500 - 96}, {96, 500 - 50}}));
  grid->columns = 0, grid->cell = {200, 46}, grid->setWidths = true;
  EXPECT_EQ(In(panel, cells[1]), (Box{{252, 500 - 46}, {500, 500}})) << "cells share the width";
}

TEST_F(LayoutTest, ShrinkingGridFitsAllCellsIntoItsNode) {
  auto panel = Put("panel", {0, 0}, {204, 120});
  auto grid = panel->Add<GridLayout>();
  grid->cell = {100, 100}, grid->spacing = {-20, 0}, grid->shrink = true;
  auto cells = Fill(panel, 2, {1, 1});
  EXPECT_EQ(In(panel, cells[1]), (Box{{80, 20}, {180, 120}})) << "no larger than `cell`";
  cells = Fill(panel, 6, {1, 1});  // eight cells, with the two above
  EXPECT_EQ(In(panel, cells[5]), (Box{{144, 0}, {204, 60}}));
}

TEST_F(LayoutTest, SafeMarginsKeepContentAwayFromNotches) {
  input->margins = {{100, 0}, {0, 20}};
  auto safe = Put("safe", {0, 0}, {0, 0});
  safe->Add<SafeMargins>();
  EXPECT_EQ(Rounded(ScreenBox(safe)), (Box{{114, 14}, {1266, 686}}));
}

TEST_F(LayoutTest, AspectFitKeepsThePicturesRatio) {
  auto panel = Put("panel", {0, 0}, {400, 100}), picture = Put("picture", {0, 0}, {1, 1}, panel);
  auto fit = picture->Add<AspectFit>();
  fit->ratio = 2;
  EXPECT_EQ(picture->LocalBox().Size(), (Vec2{200, 100}));
  fit->mode = AspectFit::Mode::Cover;
  EXPECT_EQ(picture->LocalBox().Size(), (Vec2{400, 200}));
}

TEST_F(LayoutTest, OverfullLayoutIsReported) {
  auto column = Put("column", {0, 0}, {200, 170});
  column->Add<VerticalLayout>()->spacing = 10;
  Fill(column, 3, {100, 50});
  const std::vector<std::string> none, found{"Canvas/column has no room for fourth"};
  EXPECT_EQ(CrowdedLayouts(), none);
  auto fourth = Put("fourth", {0, 0}, {100, 50}, column);
  EXPECT_EQ(CrowdedLayouts(), found);
  column->SetActive(false);
  EXPECT_EQ(CrowdedLayouts(), found) << "also on a hidden page";
  fourth->SetActive(false);
  EXPECT_EQ(CrowdedLayouts(), none);
}
