#include "game/foundation/web_addresses.h"

#include "game/foundation/json_asset.h"

SCENE_RECORD(WebAddresses, store, league)

const WebAddresses& WebAddresses::Get() {
  static const WebAddresses set = [] {
    auto read = LoadJsonAsset<WebAddresses>("settings/addresses");
    return read ? *read : WebAddresses();
  }();
  return set;
}
