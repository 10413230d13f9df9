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
                                        std::function<void()> onUnreachable) {
  OnVersionCheckDoneEvent->push_back(std::move(OnDone));
  if (IsPlayableVersion()) return OnVersionCorrect();
  if (showLoadingWhenProc) DialogManager::BlockScreen();
  FirebaseRemoteConfig::FetchRemote(
      [onUnreachable](bool success, const std::string&) { OnVersionFetchDone(success, onUnreachable); });
}

bool GameVersionCheck::IsPlayableVersion() {
  std::string remote = FirebaseRemoteConfig::GetString(FirebaseRemoteConfig::ACTIVE_GAME_VERSION_KEY, "");
  std::string local = VersionText::GetVersionString("{0}.{1}");
  LogInfo("Remote ver " + remote + ", local ver " + local);
  return VersionText::SameOrHigherVersion(local, remote);
}

void GameVersionCheck::OnVersionFetchDone(bool success, const std::function<void()>& onUnreachable) {
  DialogManager::UnblockScreen();
  if (success) return IsPlayableVersion() ? OnVersionCorrect() : OnVersionIncorrect(bool(onUnreachable));
  DialogManager::Show("LK.CannotConnectServerTitle", "LK.CannotConnectServerMessage");
  if (onUnreachable) onUnreachable();
}

void GameVersionCheck::OnVersionCorrect() {
  for (auto& callback : std::exchange(*OnVersionCheckDoneEvent, {}))
    if (callback) callback();
}

void GameVersionCheck::OnVersionIncorrect(bool staysOpen) {
  auto notice =
      DialogManager::ShowConfirmDialog("LK.UpdateGameTitle", "LK.UpdateGameMessage", "LK.Update", "", OpenAppPage);
  if (staysOpen) notice->RemoveCloseEventToConfirmButton();
}

void GameVersionCheck::OpenAppPage() { WebAddresses::Open(WebAddresses::Get().store); }
