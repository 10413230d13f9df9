// The loading screen, dialogs and pop-ups in the real game.
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/clock.h"
#include "engine/resources/files.h"
#include "engine/ui/canvas.h"
#include "engine/ui/touch_router.h"
#include "game/economy/boosts/battle_enhancer_inventory.h"
#include "game/foundation/async_scene_loader.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/fading.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/loading_screen_controller.h"
#include "game/menus/info_canvas.h"
#include "game/widgets/back_key.h"
#include "tests/play/game.h"

TEST(PlayPanels, SceneChangesBehindTheLoadingScreen) {
  Game game({"--scene", "Gallery"});
  game.Do([] {
    LoadingScreenController::CreateAndInit();
    GameAudio::SwitchMusic(Get<Clip>("sound/music/title"), 0, 0);
  });
  game.Wait(1);
  game.Do([] { AsyncSceneLoader::LoadWithLoadingScreen("FontViewer", 2); });
  game.Do([] { InfoCanvas::Show(); });
  game.Wait(2.3f);
  game.TakePicture("build/pictures/loading.png");  // the loading screen also covers the open panel
  EXPECT_EQ(game.Scene(), "Gallery");
  game.WaitForScene("FontViewer");
  double music = game.Ask([] { return GameAudio::music()->Position(); });
  EXPECT_GT(music, 2.5);
  game.WaitFor([] { return LoadingScreenController::instance()->isPlayAnimation(); });
  game.Wait(0.5f);
  EXPECT_TRUE(game.Ask([] { return Touches(*screenSize * 0.1f, LoadingScreenController::instance()->node); }))
      << "the loading screen must block touches while it opens";
  game.WaitFor([] { return !LoadingScreenController::isShowing; });
  EXPECT_FALSE(game.Sees("Curtain"));
}

TEST(PlayPanels, BackKeyClosesPanelsWithButtons) {
  Game game({"--scene", "Gallery"});
  auto withoutBackKey = game.Ask([] {
    std::vector<std::string> withoutBackKey;
    for (auto& file : ContentFiles("DynamicUI")) {
      if (!file.ends_with(".xml")) continue;
      Node* panel = Instantiate(file.substr(0, file.size() - 4), nullptr, false);
      const bool handlesBackKey = std::ranges::any_of(panel->AllInChildren<Component>(true), [](Component* one) {
        auto canvasPanel = dynamic_cast<DialogCanvasPanel*>(one);
        return dynamic_cast<BackKey*>(one) || (canvasPanel && canvasPanel->BackButton());
      });
      if (!handlesBackKey && panel->InChildren<Button>(true)) withoutBackKey.push_back(file);
      Destroy(panel);
    }
    return withoutBackKey;
  });
  EXPECT_THAT(withoutBackKey, testing::ElementsAre("DynamicUI/AchievementBanner.xml")) << "it closes by itself";

  game.Do([] { BattleEnhancerInventory::Show(); });
  game.Press("Help");
  game.WaitToSee("Info/Sheet/Ok");
  game.Wait(0.6f);
  game.PressKey(Key::Escape);  // a card within a panel closes first
  game.Wait(0.6f);
  EXPECT_TRUE(game.Sees("BattleEnhancerInventory(Clone)/Close"));
  game.PressKey(Key::Escape);
  game.WaitUntilHidden("BattleEnhancerInventory(Clone)");
}

TEST(PlayPanels, DialogsAndPanelsOpenAtEachAspectRatio) {
  for (std::string size : {"1280x720", "1280x960", "1680x720"}) {
    Game game({"--scene", "Gallery", "--size", size});
    game.Do([] {
      LoadingScreenController::CreateAndInit();
      DialogManager::ShowConfirmDialog("Leave the match?", "Your rings stay as they are, but the clock runs on.",
                                       "Stay", "Leave");
    });
    game.Wait(1);
    game.TakePicture("build/pictures/question-" + size + ".png");
    game.Press("Confirm");
    game.Wait(0.5f);
    game.Do([] { DialogManager::Show("LK.Error", "No connection. Your stars are safe."); });
    game.Wait(1);
    game.TakePicture("build/pictures/message-" + size + ".png");
    game.Press("RoundClose");
    game.Wait(0.5f);
    game.Do([] { DialogManager::ShowLoading(); });
    game.Wait(1);
    game.TakePicture("build/pictures/waiting-" + size + ".png");
    game.Do([] { DialogManager::HideLoading(), InfoCanvas::Show(); });
    game.Wait(1);
    game.TakePicture("build/pictures/info-" + size + ".png");
    game.Press("Close");
    game.Do([] { LoadingScreenController::instance()->FlyIn(0.5f); });
    game.Wait(1);
    game.TakePicture("build/pictures/loading-" + size + ".png");
  }
}
