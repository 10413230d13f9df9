#include "game/widgets/account_widgets.h"

#include "engine/app/browser.h"
#include "engine/app/notices.h"
#include "game/foundation/character_global_info.h"
#include "game/foundation/game_audio.h"
#include "game/foundation/web_addresses.h"
#include "game/player_data/firebase_auth.h"

void HiddenIfNotLogin::OnEnable() {
  bool shown = true;
  if (hiddenIfNotLogin) shown = FirebaseAuth::successfullyLoggedIn();
  if (hiddenForGameMode) shown = Character_GlobalInfo::gameMode != targetMode;
  node->SetActive(shown);
}

void SocialPage::OpenWith(Button& button) {
  Listen(button.click, &SocialPage::OnClickButton);
  Listen(appNotices->paused, &SocialPage::LeaveApp);
}

void SocialPage::OnClickButton() {
  GameAudio::PlayButtonSound();
  Start(&SocialPage::OpenPage);
}

Routine SocialPage::OpenPage() {
  leftApp = false;
  if (const std::string page = PageInApp(); !page.empty() && OpenInApp(page)) co_await Seconds(1);
  if (!leftApp) WebAddresses::Open(PageOnWeb());
}

static std::string InApp(const std::string& app, const std::string& page) { return app.empty() ? "" : app + page; }

std::string FacebookPage::PageInApp() const { return InApp(WebAddresses::Get().socialApp, facebookPageID); }
std::string FacebookPage::PageOnWeb() const { return WebAddresses::Get().social; }

std::string TwitterPage::PageInApp() const { return InApp(WebAddresses::Get().followedApp, userName); }
std::string TwitterPage::PageOnWeb() const { return WebAddresses::Get().followed + userName; }

SCENE_NAMES(HiddenIfNotLogin, hiddenIfNotLogin, hiddenForGameMode, targetMode)
SCENE_NAMES(FacebookPage, facebookPageID, facebookButton)
SCENE_NAMES(TwitterPage, userName, twitterButton)
