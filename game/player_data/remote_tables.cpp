// Replaces some of the game's own tables with those from the server's configuration.
#include "game/foundation/firebase_remote_config.h"
#include "game/player_data/battle_bonus.h"
#include "game/player_data/vip_collection.h"

SET_HOOK(FirebaseRemoteConfig::apply, [] {
  VIPCollection::SetupVIPFromRemoteConfig();
  BattleBonusConfig::InitConfigFromJson(FirebaseRemoteConfig::GetString(BattleBonusConfig::REMOTE_CONFIG_KEY, ""));
})
