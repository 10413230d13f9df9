#include "game/app/start.h"

#include "engine/app/notices.h"
#include "engine/core/random.h"
#include "engine/resources/files.h"
#include "engine/scene/scene.h"
#include "game/app/launch.h"

std::unique_ptr<App> StartGame() {
  if (!launch->profile.empty()) SetProfileFolder(launch->profile);
  if (launch->seed >= 0) SeedRandom(uint64_t(launch->seed));
  launch->app.title = "Vorlank: Rings of Ink";
  auto app = std::make_unique<App>(launch->app);
  LoadScene(launch->scene.empty() ? "Start" : launch->scene);
  return app;
}
