#include "game/online/game_server_list.h"

#include "game/foundation/dialog_manager.h"
#include "game/foundation/firebase_remote_config.h"
#include "game/foundation/main_thread_dispatcher.h"
#include "game/network/game_server_info.h"
#include "services/cloud/cloud_database.h"

void FetchGameServerIP(std::function<void()> onDone, bool showLoadingWhenProc, std::function<void()> onFail) {
  if (FirebaseRemoteConfig::isFatching())  // wait for the fetch that is running
    return MainThreadDispatcher::Invoke([=] { FetchGameServerIP(onDone, showLoadingWhenProc, onFail); });
  if (showLoadingWhenProc) DialogManager::ShowLoading();
  FirebaseRemoteConfig::FetchRemote([=](bool success, const std::string&) {
    if (showLoadingWhenProc) DialogManager::HideLoading();
    if (!success) {
      DialogManager::Show("LK.CannotConnectServerTitle", "LK.CannotConnectServerMessage");
      if (onFail) onFail();
      return;
    }
    GameServerManager::Rebuild([](const std::string& key) { return FirebaseRemoteConfig::GetString(key, "null"); },
                               Cloud().address);
    if (onDone) onDone();
  });
}
