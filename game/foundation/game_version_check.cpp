#include "game/foundation/game_version_check.h"

#include <vector>

#include "engine/core/global.h"
#include "engine/core/log.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/dialog_panel.h"
#include "game/foundation/firebase_remote_config.h"
#include "game/foundation/version_text.h"
#include "game/foundation/web_addresses.h"

static Global<std::vector<std::function<void()>>> OnVersionCheckDoneEvent;

void GameVersionCheck::CheckGameVersion(std::function<void()> OnDone, bool showLoadingWhenProc,
                                        std::function<void()> onStuck) {
  OnVersionCheckDoneEvent->push_back(std::move(OnDone));
  if (IsPlayableVersion()) return OnVersionCorrect();
  if (showLoadingWhenProc) DialogManager::HoldScreen();
  FirebaseRemoteConfig::FetchRemote(
      [onStuck](bool success, const std::string&) { OnVersionFetchDone(success, onStuck); });
}

bool GameVersionCheck::IsPlayableVersion() {
  std::string remote = FirebaseRemoteConfig::GetString(FirebaseRemoteConfig::ACTIVE_GAME_VERSION_KEY, "");
  std::string local = VersionText::GetVersionString("{0}.{1}");
  LogInfo("Remote ver " + remote + ", local ver " + local);
  return VersionText::SameOrHigherVersion(local, remote);
}

void GameVersionCheck::OnVersionFetchDone(bool success, const std::function<void()>& onStuck) {
  DialogManager::ReleaseScreen();
  if (success) return IsPlayableVersion() ? OnVersionCorrect() : OnVersionIncorrect(bool(onStuck));
  DialogManager::Show("LK.CannotConnectServerTitle", "LK.CannotConnectServerMessage");
  if (onStuck) onStuck();
}

void GameVersionCheck::OnVersionCorrect() {
  for (auto& callback : std::exchange(*OnVersionCheckDoneEvent, {}))
    if (callback) callback();
}

void GameVersionCheck::OnVersionIncorrect(bool nothingBehind) {
  auto notice =
      DialogManager::ShowConfirmDialog("LK.UpdateGameTitle", "LK.UpdateGameMessage", "LK.Update", "", OpenAppPage);
  if (nothingBehind) notice->RemoveCloseEventToConfirmButton();
}

void GameVersionCheck::OpenAppPage() { WebAddresses::Open(WebAddresses::Get().store); }
