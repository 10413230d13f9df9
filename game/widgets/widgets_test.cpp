// Tests the animated widgets of the scene file Gallery/Widgets, without a window.
#include "engine/graphics/camera.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/testing.h"
#include "game/foundation/font_styles.h"
#include "game/foundation/language_manager.h"
#include "game/foundation/loading_screen_controller.h"
#include "game/player_data/firebase_auth.h"
#include "game/player_data/once.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/widgets/loading_bar.h"
#include "game/widgets/loading_panel_type.h"
#include "game/widgets/motion_panels.h"
#include "game/widgets/pulses.h"
#include "game/widgets/screen_shape.h"
#include "game/widgets/swipe.h"
#include "game/widgets/toggles.h"

class Widgets : public CanvasTest {
protected:
  Node* Find(const std::string& path) { return page->Find(path); }
  void Click(const std::string& path) { Find(path)->Get<Button>()->Click(); }

  Node* page = Instantiate("Gallery/Widgets", canvas->node);
};

TEST_F(Widgets, LoadingBarGlidesToItsPercentage) {
  auto bar = Find("Bar")->Get<LoadingBar>();
  bar->percent = 20;
  RunFor(0.1f);
  EXPECT_GT(bar->animatedPercentage(), 25);
  RunFor(5);
  EXPECT_NEAR(bar->animatedPercentage(), 20, 1);
}

TEST_F(Widgets, ClicksSlideThePanelOutAndBackInTurn) {
  auto& place = Find("Slides/Card")->rect->position;
  auto slides = Find("Slides")->Get<MotionPanelsControler>();
  for (float end : {340, 180, 340}) {
    Click("Slides/Slide");
    RunFor(0.6f);
    EXPECT_EQ(place.x, end);
  }
  slides->m_preCondition = [] { return false; };
  Click("Slides/Slide");
  RunFor(0.6f);
  EXPECT_EQ(place.x, 340);
}

TEST_F(Widgets, ChainedButtonsBounceOneAfterAnother) {
  RunFrames(1);
  Find("First")->Get<ButtonBounce>()->StartBounce();
  RunFor(0.2f);
  EXPECT_GT(Find("First")->scale.x, 1.2f);
  EXPECT_EQ(Find("Second")->scale.x, 1);
  RunFor(0.25f);
  EXPECT_GT(Find("Second")->scale.x, 1.2f);
  EXPECT_EQ(Find("Third")->scale.x, 1);
  RunFor(2);
  EXPECT_NEAR(Find("Third")->scale.x, 1, 0.15f);
}

TEST_F(Widgets, AwardedPointsAreSubtractedFromOneNumberAndAddedToAnother) {
  Click("Award/Count");
  RunFor(3);
  EXPECT_EQ(Find("Award/From")->Get<Label>()->text, "0");
  EXPECT_EQ(Find("Award/To")->Get<Label>()->text, "120");
}

TEST_F(Widgets, SelectedToggleFadesAndCantBePressedAgain) {
  RunFrames(1);
  Find("Once")->Get<Toggle>()->Set(true);
  RunFor(0.6f);
  EXPECT_FALSE(Find("Once")->Get<Toggle>()->interactable);
  EXPECT_LT(Find("Once")->Get<Group>()->opacity, 0.3f);
}

TEST_F(Widgets, NewButtonJumpsUntilItsFirstPress) {
  auto jumps = [&] {
    page->SetActive(false);
    page->SetActive(true);
    float highest = 1;
    for (int i = 0; i < 50; i++) RunFrames(1), highest = std::max(highest, Find("Award/Count")->scale.x);
    return highest > 1.02f;
  };
  EXPECT_FALSE(jumps());
  FirebaseAuth::UseAccount("squid");
  FirebaseAuth::SetSuccessfullyLoggedIn(true);
  EXPECT_TRUE(jumps());
  Click("Award/Count");
  EXPECT_FALSE(jumps());
  EXPECT_TRUE(StoredFlag{"IS_STORE_BUTTON_CLICKED"});
}

TEST_F(Widgets, SwipeThatStartsOnAButtonReachesTheSwipeAreaBehindIt) {
  auto ring = Put<Swipe>("Ring", {0, 0}, {1200, 600});
  auto card = Put<Button>("Card", {0, 0}, {500, 400}, ring->node);
  ring->taps = true;
  std::string done;
  ring->swipedLeft.Add(ring, [&] { done += "left "; });
  ring->swipedRight.Add(ring, [&] { done += "right "; });
  card->click.Add(card, [&] { done += "card "; });
  for (float way : {-60, 60}) Drag(MiddleOf(card), MiddleOf(card) + Vec2{way, 0});  // too short for a swipe
  EXPECT_EQ(done, "");
  Drag(MiddleOf(card), MiddleOf(card) - Vec2{300, 0});
  Tap(card);
  Tap(MiddleOf(ring) + Vec2{500, 0});
  EXPECT_EQ(done, "left card left ");
}

TEST_F(Widgets, ChosenLanguageAppliesAtOnceAndIsSaved) {
  auto name = Find("Language/Sheet/Name")->Get<Label>();
  EXPECT_EQ(name->text, "English");
  Click("Language/Previous");
  EXPECT_EQ(LanguageManager::currentLanguage(), SystemLanguage::Japanese);
  EXPECT_EQ(name->text, "日本語");
  Click("Language/Next");
  EXPECT_EQ(LanguageManager::currentLanguage(), SystemLanguage::English);
  Click("Language/Next");
  EXPECT_EQ(UserDataDictionary::Settings().Language, SystemLanguage::Korean);

  LanguageManager::isOverridden = true;  // as if the language had been set at startup, for this run only
  LanguageManager::SetLanguage(SystemLanguage::Japanese);
  Find("Language")->SetActive(false), Find("Language")->SetActive(true);
  EXPECT_EQ(name->text, "日本語");
  EXPECT_EQ(UserDataDictionary::Settings().Language, SystemLanguage::Korean);
  Click("Language/Next");
  EXPECT_EQ(UserDataDictionary::Settings().Language, SystemLanguage::English);
}

TEST_F(Widgets, ElementsScaleWithTheAspectRatio) {
  struct {
    float aspect, size;
  } cases[] = {{1.2f, 1}, {4 / 3.0f, 1}, {16 / 9.0f, 0.9f}, {2, 0.8427f}, {2.4f, 0.8f}};
  for (auto [aspect, size] : cases) {
    screenSize = Vec2{aspect * 1000, 1000};
    auto scaled = new Node("Scaled", canvas->node, false);
    auto scaler = scaled->Add<ScreenAspectScaler>();
    scaler->scaleAt16By9 = 0.9f, scaler->scaleAtIPhoneX = 0.8f;
    scaler->OnStart();
    EXPECT_NEAR(scaled->scale.x, size, 0.001f) << aspect;
  }
}

TEST_F(Widgets, SeaBackgroundFillsScreensOfAllAspectRatios) {
  auto sea = Instantiate("Kit/Sea", canvas->node);
  for (Vec2 shape : {Vec2{3840, 1080}, {2560, 1080}, {1280, 960}, {960, 1050}}) {
    screenSize = shape;
    RunFor(0.1f);
    for (auto& part : sea->Children()) {
      const Box box = ScreenBox(part);
      EXPECT_TRUE(box.min.x < 1 && box.min.y < 1 && box.max.x > shape.x - 1 && box.max.y > shape.y - 1)
          << part->name << " on " << shape.x << " x " << shape.y;
    }
  }
}

TEST_F(Widgets, TypewriterEffectReplacesTheTextAndCanPlayBackwards) {
  auto label = Find("Heading")->Get<Label>();
  TypewriterTextEx::DOText(label, "<b>Widgets</b> at work", 1);
  RunFor(1.1f);
  EXPECT_EQ(label->text, "<b>Widgets</b> at work");
  TypewriterTextEx::DOText(label, "LK.Result.PuzzleCracked", 1);
  RunFor(0.9f);
  EXPECT_EQ(label->text.find("LK."), label->text.npos) << label->text;
  TypewriterTextEx::DOText(label, "<b>Widgets</b> at work", 0.1f);
  RunFor(0.3f);
  TypewriterTextEx::DOText(label, "", 1).Backwards();
  EXPECT_EQ(label->text, "");
  RunFor(1.1f);
  EXPECT_EQ(label->text, "<b>Widgets</b> at work");
}

TEST_F(Widgets, LoadingScreenShowsAnotherCardEachTime) {
  LoadingScreenController::CreateAndInit();
  LoadingScreenController::instance()->FlyIn(0.5f);  // shown at once, before the cards are ready
  auto info = LoadingScreenController::instance()->node->Find("Curtain/Card/Info")->Get<Label>();
  std::string last;
  for (int i = 0; i < 4; i++) {
    RunFor(i ? 8 : 1);
    EXPECT_TRUE(info->text.starts_with("LK.Loading."));
    EXPECT_NE(info->text, last);
    last = info->text;
  }
}
