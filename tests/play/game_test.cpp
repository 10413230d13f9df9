// Tests the Game class, which all play tests use, in a small scene of its own.
#include "tests/play/game.h"

#include <gmock/gmock.h>

#include "engine/core/component.h"
#include "engine/core/log.h"
#include "engine/resources/preferences.h"
#include "engine/ui/test_doubles.h"
#include "engine/ui/text_field.h"

using testing::HasSubstr;
using testing::ThrowsMessage;

[[maybe_unused]] static const int contentSet = setenv("VORLANK_CONTENT", "tests/play/content", 1);

class SampleScene : public Component {
public:
  Ref<TextField> name;
  Ref<Label> greeting;
  void Greet() {
    greeting->text = "<b>Hello</b> " + name->text;
    Preferences::Current().Set("guest", name->text);
  }
  void Draw() { node->Find("Curtain")->SetActive(true); }
  void LogTestError() { LogError("a test error"); }
  SCENE_COMPONENT(SampleScene, Component)
};
SCENE_NAMES(PlainLabel)
SCENE_NAMES(SampleScene, name, greeting, Greet, Draw)

TEST(PlayGame, PressAndTypeReachTheScenesControls) {
  Game game({"--scene", "SampleScene"});
  game.WaitToSee("Greet");
  game.Type("Name", "Ika");
  game.Press("Panel/Greet");
  EXPECT_EQ(game.TextOf("Greeting"), "Hello Ika");
}

TEST(PlayGame, FailedPressListsTheVisibleNodes) {
  Game game({"--scene", "SampleScene"});
  game.timeout = 1;
  auto message = [](auto text) { return ThrowsMessage<std::runtime_error>(HasSubstr(text)); };
  EXPECT_THAT([&] { game.Press("Panel/Grete"); },
              message("No \"Grete\" is shown in Canvas/Panel; there is Name, Greet, Draw"));
  game.Press("Draw");
  EXPECT_THAT([&] { game.Press("Draw"); }, message("Draw can't be touched: Canvas/Panel/Curtain lies over it"));
  EXPECT_THAT([&] { game.Press("Greeting"); }, message("Greeting can't be touched"));
  EXPECT_THAT([&] { game.WaitFor([] { return now.frame == 0; }); }, message("game.WaitFor([] { return now.frame == 0"));
}

TEST(PlayGame, TwoGamesKeepSeparateProfiles) {
  Game host({"--scene", "SampleScene"});
  std::filesystem::path profile;
  {
    Game guest({"--scene", "SampleScene"});
    profile = guest.profile;
    guest.Type("Name", "Tako");
    guest.Press("Greet");
    host.Type("Name", "Ika");
    host.Press("Greet");
    EXPECT_EQ(guest.Ask([] { return now.frame; }), host.Ask([] { return now.frame; }));
  }
  Game back({"--scene", "SampleScene", "--profile", profile});
  EXPECT_EQ(back.Ask([] { return Preferences::Current().Text("guest"); }), "Tako");
  EXPECT_EQ(host.Ask([] { return Preferences::Current().Text("guest"); }), "Ika");
}

TEST(PlayGame, ExpectedErrorDoesNotFailTheTest) {
  Game game({"--scene", "SampleScene"});
  game.WaitToSee("Panel");
  game.ExpectError("a test error");
  game.Do([] { FindFirst<SampleScene>()->LogTestError(); });
}
