#include "game/widgets/button_to_scene.h"

#include "game/foundation/async_scene_loader.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/game_version_check.h"
#include "game/foundation/web_addresses.h"
#include "game/player_data/connection_tester.h"

void ButtonToScene::OnCreate() {
  if (!btn) btn = node->Get<Button>();
}

void ButtonToScene::OnClick() {
  GameAudio::PlayButtonSound();
  btn->interactable = false;
  if (!checkConnetionBeforeAction) return CheckVersion();
  DialogManager::BlockScreen();
  ConnectionTester::TestConnection([go = IfHere(&ButtonToScene::GoOn)](bool connected, const std::string&) {
    DialogManager::UnblockScreen();
    go(connected);
  });
}

void ButtonToScene::GoOn(bool connected) {
  if (connected) return CheckVersion();
  DialogManager::Show("LK.NoInternet.Title", "LK.NoInternet.Message");
  btn->interactable = true;
}

void ButtonToScene::CheckVersion() {
  if (!checkVersionBeforeAction) return Leave();
  btn->interactable = true;
  GameVersionCheck::CheckGameVersion(IfHere(&ButtonToScene::Leave), true);
}

void ButtonToScene::Leave() {
  btn->interactable = !AnimToScene::ScaleOutThenLoad(nextScene, objectsToScaleOut, ease, duration,
                                                     IfHere([this] { btn->interactable = true; }));
}

void ButtonToUrl::OnClick() {
  GameAudio::PlayButtonSound();
  WebAddresses::Open(url);
}

SCENE_NAMES(ButtonToScene, nextScene, objectsToScaleOut, checkConnetionBeforeAction, checkVersionBeforeAction, ease,
            duration, btn)
SCENE_NAMES(ButtonToUrl, url)
