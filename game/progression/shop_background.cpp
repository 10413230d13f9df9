#include "game/progression/shop_background.h"

#include "game/economy/music_shop.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

void ShopBackground::OnStart() { currentUserMusicSetting = UserDataDictionary::Settings().MusicEnabled; }

void ShopBackground::BackButtonClicked() {
  UserDataDictionary::Settings().MusicEnabled = currentUserMusicSetting;
  MusicShopItemController::StopTrying();
}

SCENE_NAMES(ShopBackground, BackButtonClicked)
