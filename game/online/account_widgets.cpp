#include "game/online/account_widgets.h"

#include "engine/app/browser.h"
#include "engine/app/notices.h"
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

void FacebookPage::OnEnable() {
  Listen(facebookButton->click, &FacebookPage::OnClickButton);
  Listen(appNotices->paused, &FacebookPage::LeaveApp);
  Listen(appNotices->resumed, &FacebookPage::LeaveApp);
}

Routine FacebookPage::OpenFacebookPage() {
  leftApp = false;
  OpenInApp("fb://page/" + facebookPageID);
  co_await Seconds(1);
  if (!leftApp) OpenInBrowser(facebookPageLink);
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
SCENE_NAMES(FacebookPage, facebookPageLink, facebookPageID, facebookButton)
SCENE_NAMES(InternetGameVersionCheckButton, mainTitleScript, targetButton)
