// Random presses, drags and keys, starting from different screens. The game must not log errors and must never get
// stuck. VORLANK_STARTS=22 and VORLANK_PRESSES=500 play longer, VORLANK_SEED=7 changes the random numbers.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "engine/core/random.h"
#include "engine/core/test_folder.h"
#include "game/foundation/loading_screen_controller.h"
#include "tests/play/screens.h"
#include "tests/play/sign_up.h"

namespace {

int SettingOr(const char* name, int otherwise) {
  const char* given = std::getenv(name);
  return given ? std::atoi(given) : otherwise;
}

// Presses, drags or sends a key at random. Returns a description for the failure message.
std::string DoRandomInput() {
  const int kind = Random(0, 12);
  if (kind == 0) {
    input->Stroke({.key = Key::Escape}), input->Stroke({.key = Key::Escape, .down = false});
    return "Escape";
  }
  Vec2 place = *screenSize * Vec2{Random(0.0f, 1.0f), Random(0.0f, 1.0f)};
  std::string name = "somewhere";
  if (auto controls = TouchableControls(); kind > 2 && !controls.empty()) {
    Node* node = OneOf(controls)->node;
    place = ScreenBox(node).Middle(), name = Path(node);
  }
  input->Down(Touch::Mouse, place);
  if (kind == 1) input->Move(Touch::Mouse, place + Vec2{Random(-600.0f, 600.0f), Random(-200.0f, 200.0f)});
  input->Up(Touch::Mouse);
  return name;
}

}  // namespace

TEST(PlayRandomInput, RandomInputNeverBlocksOrBreaksTheGame) {
  const auto browser = testFolder.path / "xdg-open";  // catches web links, so that no browser opens
  std::ofstream(browser) << "#!/bin/sh\n";
  std::filesystem::permissions(browser, std::filesystem::perms::owner_all);
  setenv("PATH", (testFolder.path.string() + ":" + std::getenv("PATH")).c_str(), 1);

  const std::set<std::string> guests{"QuickPlay", "OfflineTitleScreen", "SignIn", "SignUp"};  // these need no account
  const int presses = SettingOr("VORLANK_PRESSES", 20), seed = SettingOr("VORLANK_SEED", 1);
  for (int start = 0; start < SettingOr("VORLANK_STARTS", 6); start++) {
    const std::string scene = screens[size_t(seed + 5 * start) % screens.size()];
    SCOPED_TRACE("from " + scene + " with seed " + std::to_string(seed));
    Game game({"--scene", "QuickPlay", "--seed", std::to_string(seed)});
    if (!guests.contains(scene)) {
      SignUp(game, "Coral", "coral@reef.sea");
      game.WaitForScene("Menu_Title_Screen");
    }
    game.WaitFor([] { return !LoadingScreenController::isShowing; });
    game.Open(scene);
    std::string done;
    try {
      for (int press = 1; press <= presses; press++) {
        done = game.Scene() + ": " + game.Ask([] { return DoRandomInput(); }) + "\n" + done.substr(0, 2000);
        game.Wait(press % 3 ? 0.1f : 1);
        if (press % 10) continue;
        game.WaitFor([] { return !LoadingScreenController::isShowing && !TouchableControls().empty(); });
      }
    } catch (const std::exception& error) {
      ADD_FAILURE() << error.what() << "\nThe last presses, the latest first:\n" << done;
    }
  }
}
