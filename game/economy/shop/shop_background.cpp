#include "game/economy/shop/shop_background.h"

#include "engine/app/notices.h"
#include "game/economy/shop/music_shop.h"
#include "game/player_data/firebase_db_cache.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

void ShopBackground::OnEnable() {
  currentUserMusicSetting = UserDataDictionary::Settings().MusicEnabled;
  Listen(appNotices->quitting, &ShopBackground::OnQuit);
}

void ShopBackground::OnDisable() {
  MusicShopItemController::StopPreview();
  RestoreMusicSetting();
}

void ShopBackground::OnQuit() {
  RestoreMusicSetting();
  FirebaseDB_Cache::SaveNow();  // the record may already have been saved for the last time
}

void ShopBackground::RestoreMusicSetting() {
  auto& music = UserDataDictionary::Settings().MusicEnabled;
  if (music != currentUserMusicSetting) music = currentUserMusicSetting;
}

SCENE_NAMES(ShopBackground)
