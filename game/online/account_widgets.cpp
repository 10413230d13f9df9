#include "game/online/account_widgets.h"

#include "engine/app/browser.h"
#include "engine/app/notices.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/game_version_check.h"
#include "game/foundation/web_addresses.h"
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
}

void FacebookPage::OnClickButton() {
  GameAudio::PlayButtonSound();
  Start(&FacebookPage::OpenFacebookPage);
}

Routine FacebookPage::OpenFacebookPage() {
  auto& addresses = WebAddresses::Get();
  leftApp = false;
  if (!addresses.socialApp.empty() && OpenInApp(addresses.socialApp + facebookPageID)) co_await Seconds(1);
  if (!leftApp) WebAddresses::Open(addresses.social);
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
SCENE_NAMES(FacebookPage, facebookPageID, facebookButton)
SCENE_NAMES(InternetGameVersionCheckButton, mainTitleScript, targetButton)
