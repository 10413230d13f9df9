#include "game/menus/news_canvas.h"

#include "engine/ui/label.h"
#include "game/foundation/firebase_remote_config.h"
#include "game/menus/rate_us.h"

void NewsCanvas::OnEnable() {
  PopupCanvas::OnEnable();
  news->text = FirebaseRemoteConfig::GetString("news", "LK.News.Words");
}

void NewsCanvas::buttonRateUs() { RateUs::Open(); }

SCENE_NAMES(NewsCanvas, news, buttonRateUs)
