#include "game/app/start.h"

#include "engine/app/app_links.h"
#include "engine/app/door.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/resources/files.h"
#include "engine/scene/scene.h"
#include "game/app/launch.h"
#include "game/foundation/language_manager.h"
#include "game/online/home_server.h"
#include "game/online/vorlank_deep_link_manage.h"

std::unique_ptr<App> StartGame() {
  if (!launch->profile.empty()) SetProfileFolder(launch->profile);
  if (launch->seed >= 0) SeedRandom(uint64_t(launch->seed));
  launch->app.title = "Vorlank: Rings of Ink";
  std::unique_ptr<Door> door;
  if (launch->app.window) {
    door = std::make_unique<Door>(ProfileFolder());
    if (!door->Ours() && door->Knock(launch->link)) {
      LogWarning("The game already runs with this profile; --profile DIR starts another player.");
      return nullptr;
    }
    OpenLinksWith("vorlank", "\"" + std::filesystem::read_symlink("/proc/self/exe").string() + "\" --profile \"" +
                                 std::filesystem::absolute(ProfileFolder()).string() + "\"");
  }
  if (!launch->language.empty()) setenv("LC_ALL", launch->language.c_str(), 1);  // where the system says what it speaks
  LanguageManager::SetLanguage(FirstLanguage());
  ConnectHome(launch->server);
  auto app = std::make_unique<App>(launch->app, std::move(door));
  LoadScene(launch->scene);
  VorlankDeepLinkManage::Instance()->Instance_LinkActivated(launch->link);
  return app;
}
