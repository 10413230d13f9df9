#include "game/economy/shop/shop_background.h"

#include "game/economy/shop/music_shop.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

void ShopBackground::OnEnable() { currentUserMusicSetting = UserDataDictionary::Settings().MusicEnabled; }

void ShopBackground::OnDisable() {
  MusicShopItemController::StopPreview();
  auto& music = UserDataDictionary::Settings().MusicEnabled;
  if (music != currentUserMusicSetting) music = currentUserMusicSetting;
}

SCENE_NAMES(ShopBackground)
