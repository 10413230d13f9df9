#include "game/menus/news_canvas.h"

#include "engine/ui/label.h"
#include "game/foundation/character_name_id.h"
#include "game/foundation/firebase_remote_config.h"
#include "game/menus/rate_us.h"
#include "game/player_data/owned_characters.h"
#include "game/player_data/user_data_dictionary.h"

void NewsCanvas::OnEnable() {
  PopupCanvas::OnEnable();
  news->text = FirebaseRemoteConfig::GetString("news", "LK.News.Words");
  OfferBoxer();
  Listen(*UserDataDictionary::OnOwnedChanged, &NewsCanvas::OfferBoxer);
}

void NewsCanvas::OfferBoxer() {
  const bool has = OwnsCharacter(CharacterNameID::IKA_BOXER);
  boxer->SetActive(!has);
  account->SetActive(has);
}

void NewsCanvas::buttonRateUs() { RateUs::Open(); }

SCENE_NAMES(NewsCanvas, news, boxer, account, buttonRateUs)
