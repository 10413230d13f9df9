#include "game/online/account_widgets.h"

#include "game/foundation/character_global_info.h"
#include "game/foundation/game_version_check.h"
#include "game/menus/main_title.h"
#include "game/player_data/firebase_auth.h"

void HiddenIfNotLogin::OnEnable() {
  bool shown = true;
  if (hiddenIfNotLogin) shown = FirebaseAuth::successfullyLoggedIn();
  if (hiddenForGameMode) shown = Character_GlobalInfo::gameMode != targetMode;
  node->SetActive(shown);
}

void InternetGameVersionCheckButton::OnEnable() {
  if (targetButton) Listen(targetButton->click, &InternetGameVersionCheckButton::CheckVersion);
}

void InternetGameVersionCheckButton::CheckVersion() {
  GameVersionCheck::CheckGameVersion(
      [title = mainTitleScript] {
        if (title) title->RankingVsClicked();
      },
      true);
}

SCENE_NAMES(HiddenIfNotLogin, hiddenIfNotLogin, hiddenForGameMode, targetMode)
SCENE_NAMES(InternetGameVersionCheckButton, mainTitleScript, targetButton)
