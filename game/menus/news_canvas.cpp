#include "game/menus/news_canvas.h"

#include "engine/ui/label.h"
#include "game/foundation/character_name_id.h"
#include "game/foundation/firebase_remote_config.h"
#include "game/menus/main_title.h"
#include "game/menus/rate_us.h"
#include "game/player_data/owned_characters.h"
#include "game/player_data/user_data_dictionary.h"

void NewsCanvas::OnEnable() {
  PopupCanvas::OnEnable();
  static constexpr const char* own = "LK.News.Words";
  news->text = FirebaseRemoteConfig::GetString("news", own);
  for (auto& part : {ownNewsPicture, ownNewsButton}) part->SetActive(news->text == own);
  OfferBoxer();
  Listen(*UserDataDictionary::OnOwnedChanged, &NewsCanvas::OfferBoxer);
}

void NewsCanvas::OfferBoxer() {
  const bool has = OwnsCharacter(CharacterNameID::IKA_BOXER);
  boxer->SetActive(!has);
  account->SetActive(has);
}

void NewsCanvas::buttonRateUs() { RateUs::Open(); }
void NewsCanvas::OpenNewsTopic() { StartAdventure(); }

SCENE_NAMES(NewsCanvas, news, ownNewsPicture, ownNewsButton, boxer, account, buttonRateUs, OpenNewsTopic)
