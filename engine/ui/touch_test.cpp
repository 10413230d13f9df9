#include "engine/ui/button.h"
#include "engine/ui/clip.h"
#include "engine/ui/group.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/testing.h"
#include "engine/ui/touch_router.h"

class TouchTest : public CanvasTest {
protected:
  Button* PutButton(const std::string& name, Vec2 place, Vec2 size = {200, 100}, Node* parent = nullptr) {
    auto button = Put<Button>(name, place, size, parent);
    button->click.Add(button, [this, name] { clicks += name + " "; });
    return button;
  }
  std::string clicks;
};

TEST_F(TouchTest, TouchReachesTheControlThatHoldsTheTopmostPicture) {
  auto below = PutButton("below", {0, 0});
  auto above = PutButton("above", {0, 0}, {100, 100});
  auto icon = Put<Image>("icon", {0, 0}, {20, 20}, above->node);
  Tap(icon);
  EXPECT_EQ(clicks, "above ");
  Tap(MiddleOf(below) + Vec2{80, 0});
  EXPECT_EQ(clicks, "above below ");
  icon->touchable = false;
  above->node->Get<Image>()->touchable = false;
  Tap(below);
  EXPECT_EQ(clicks, "above below below ");
}

TEST_F(TouchTest, DisabledControlBlocksTouchesForWhatIsBehindIt) {
  PutButton("below", {0, 0});
  auto panel = Put("panel", {0, 0}, {400, 400});
  auto group = panel->Add<Group>();
  auto button = PutButton("above", {0, 0}, {200, 100}, panel);
  group->interactable = false;
  Tap(button);
  EXPECT_EQ(clicks, "");
  static std::string refused;
  TouchRouter::refused.Set([](Control& control) { refused += control.node->name; });
  group->interactable = true, button->interactable = false;
  Tap(button);
  EXPECT_EQ(clicks, "");
  EXPECT_EQ(refused, "above") << "the refused touch is reported";
  button->Click();
  EXPECT_EQ(clicks, "above ") << "a click by code runs whatever the button's state";
  button->interactable = true, group->opacity = 0;
  Tap(button);
  EXPECT_EQ(clicks, "above ") << "what can't be seen can't be pressed";
  group->blockTouches = false;
  RunFor(0.46f);
  Tap(button);
  EXPECT_EQ(clicks, "above below ");
}

TEST_F(TouchTest, SeveralTapsInOneFrameAllCount) {
  auto left = PutButton("left", {-200, 0}), right = PutButton("right", {200, 0});
  Down(MiddleOf(left)), input->Up(0);
  for (auto button : {right, left, right}) input->Down(0, MiddleOf(button)), input->Up(0);
  input->Move(0, {});
  RunFrames(8);
  EXPECT_EQ(clicks, "left right left right ");
  EXPECT_FALSE(left->Held() || right->Held());
}

TEST_F(TouchTest, FastSwipeScrollsTheListInsteadOfClickingButtons) {
  auto list = Put<ScrollView>("list", {0, 0}, {300, 400});
  auto card = PutButton("card", {0, 0}, {300, 300}, list->node), button = PutButton("button", {400, 0});
  for (int framesDown : {0, 1}) {  // the finger moves in the frame in which it comes down, or in the next
    input->Down(0, MiddleOf(card)), RunFrames(framesDown);
    input->Move(0, MiddleOf(card) + Vec2{0, 100}), input->Up(0);
    RunFrames(2);
    input->Down(0, MiddleOf(list)), RunFrames(framesDown);
    input->Move(0, MiddleOf(button)), input->Up(0);
    RunFrames(2);
  }
  EXPECT_EQ(clicks, "") << "the swipe scrolled the list instead";
}

TEST_F(TouchTest, ClickNeedsTouchDownAndUpOnTheSameButton) {
  auto left = PutButton("left", {-200, 0}), right = PutButton("right", {200, 0});
  Drag(MiddleOf(left), MiddleOf(right));
  EXPECT_EQ(clicks, "");
  Down(MiddleOf(left), 1), Down(MiddleOf(right), 2);  // two players press at the same time
  EXPECT_TRUE(left->Held() && right->Held());
  Up(2), Up(1);
  EXPECT_EQ(clicks, "right left ");
  Down(MiddleOf(left));
  left->node->SetActive(false);
  Up();
  input->Down(0, MiddleOf(right)), RunFrames(1), input->Cancel(0), RunFrames(1);
  EXPECT_EQ(clicks, "right left ") << "the touch ends when its button is hidden or the system cancels it";
}

TEST_F(TouchTest, TouchesBesideTheInterfaceReachTheGameWorld) {
  auto button = PutButton("button", {0, 0});
  input->Down(1, MiddleOf(button)), input->Down(2, {10, 10});
  RunFrames(1);
  ASSERT_EQ(input->touches.size(), 2u);
  EXPECT_TRUE(input->touches[0].taken);
  EXPECT_FALSE(input->touches[1].taken);
  EXPECT_TRUE(GraphicAt(MiddleOf(button)));
  EXPECT_FALSE(GraphicAt({10, 10}));
}

TEST_F(TouchTest, BlockedTouchRouterIgnoresTouches) {
  auto button = PutButton("button", {0, 0});
  touchRouter->Block(canvas);
  Tap(button);
  EXPECT_EQ(clicks, "");
  touchRouter->Unblock(canvas);
  Tap(button);
  EXPECT_EQ(clicks, "button ");
}

TEST_F(TouchTest, CancelFingersReleasesAllControls) {
  auto yes = PutButton("yes", {-200, 0}), no = PutButton("no", {200, 0});
  auto list = Put<ScrollView>("list", {0, -200}, {300, 100});
  yes->click.Add(yes, [] { touchRouter->CancelFingers(); });
  Down(MiddleOf(yes), 1), Down(MiddleOf(yes), 2), Down(MiddleOf(no), 3), Down(MiddleOf(list), 4);
  Up(1);
  EXPECT_FALSE(yes->Held() || no->Held() || list->Held());
  Move(MiddleOf(list) + Vec2{0, 40}, 4), Up(4), Up(3), Up(2);
  EXPECT_EQ(clicks, "yes ");
  Tap(no);
  EXPECT_EQ(clicks, "yes no ") << "new touches count again";
}

TEST_F(TouchTest, ButtonDestroyedInTheSameFrameIsNotClicked) {
  auto panel = Put("panel", {200, 0}, {300, 300});
  auto next = PutButton("next", {-200, 0}), cell = PutButton("cell", {0, 0}, {200, 100}, panel);
  next->click.Add(next, [panel] { Destroy(panel); });
  Down(MiddleOf(next), 1), Down(MiddleOf(cell), 2);
  input->Up(1), input->Up(2);
  RunFrames(1);
  EXPECT_EQ(clicks, "next ");
}

TEST_F(TouchTest, HoveringRaisesTheEnteredAndLeftEvents) {
  auto button = PutButton("button", {0, 0});
  std::string events;
  button->entered.Add(button, [&] { events += "in "; });
  button->left.Add(button, [&] { events += "out "; });
  Move(MiddleOf(button), Touch::Mouse), Move({5, 5}, Touch::Mouse);
  EXPECT_EQ(events, "in out ");
}

TEST_F(TouchTest, TouchesOutsideAClipBoxHitNothing) {
  auto window = Put("window", {0, 0}, {100, 100});
  window->Add<ClipBox>();
  PutButton("wide", {0, 0}, {400, 50}, window);
  Tap(Vec2{640 + 150, 360});
  EXPECT_EQ(clicks, "");
  Tap(Vec2{640 + 40, 360});
  EXPECT_EQ(clicks, "wide ");
}

class ScrollTest : public TouchTest {
protected:
  ScrollTest() {
    view = Put<ScrollView>("view", {0, 0}, {300, 300});
    content = Put("content", {0, 0}, {300, 1000}, view->node);
    for (int i = 0; i < 10; i++)
      rows.push_back(PutButton(std::to_string(i), {0, 450.0f - 100 * i}, {300, 100}, content));
    view->SetPosition({0, 1});
    RunFrames(1);
  }
  ScrollView* view;
  Node* content;
  std::vector<Button*> rows;
};

TEST_F(ScrollTest, DraggingAcrossButtonsScrollsTheList) {
  EXPECT_EQ(ScreenBox(rows[0]->node).max.y, 510);
  EXPECT_EQ(view->Position().y, 1);
  view->inertia = false;
  Drag({640, 300}, {640, 400});
  EXPECT_EQ(clicks, "");
  EXPECT_NEAR(ScreenBox(rows[0]->node).max.y, 600, 12) << "minus the distance before the drag was recognised";
  Tap(Vec2{640, 360});
  EXPECT_EQ(clicks, "2 ");
}

TEST_F(ScrollTest, ListKeepsScrollingAfterASwipeAndSpringsBackAtItsEnds) {
  Drag({640, 250}, {640, 450}, 4);
  float before = view->Position().y;
  RunFrames(10);
  EXPECT_LT(view->Position().y, before);
  view->SetPosition({0, 1});
  Down({640, 400}), Move({640, 300}), Move({640, 200});
  EXPECT_GT(view->Position().y, 1) << "pulled past the list's end";
  Up(), RunFrames(100);
  EXPECT_FLOAT_EQ(view->Position().y, 1);
}

TEST_F(ScrollTest, ScrollingByCodeRaisesTheMovedEvent) {
  std::vector<float> positions;
  view->moved.Add(view, [&](Vec2 position) { positions.push_back(position.y); });
  view->SetPosition({0, 0});
  EXPECT_FLOAT_EQ(ScreenBox(rows[9]->node).min.y, 210);
  RunFrames(2);
  EXPECT_EQ(positions, std::vector<float>{0});
  view->ShowChild(rows[2]->node);
  EXPECT_FLOAT_EQ(ScreenBox(rows[2]->node).max.y, 510);
}

TEST_F(TouchTest, RapidTapsDoNotPressAButtonThatJustAppeared) {
  auto opens = PutButton("opens", {0, 0}), beside = PutButton("beside", {300, 0});
  Tap(opens);
  auto chosen = PutButton("chosen", {0, 0});
  for (int i = 0; i < 3; i++) RunFor(0.15f), Tap(chosen);
  EXPECT_EQ(clicks, "opens ");
  Tap(beside), Tap(beside);
  EXPECT_EQ(clicks, "opens beside beside ");
  for (int i = 0; i < 3; i++) RunFor(0.15f), Tap(beside);
  clicks = "opens beside beside ";
  Tap(chosen), Tap(chosen);  // by now, the player has had time to notice the new button
  EXPECT_EQ(clicks, "opens beside beside chosen chosen ");
  touchRouter->LabelChanged(chosen);
  Tap(chosen);
  EXPECT_EQ(clicks, "opens beside beside chosen chosen ");
  Frame(0.6f);  // a single long frame doesn't count as time to read the new label
  Tap(chosen);
  EXPECT_EQ(clicks, "opens beside beside chosen chosen ");
  RunFor(0.46f);
  Tap(chosen);
  EXPECT_EQ(clicks, "opens beside beside chosen chosen chosen ");
}
