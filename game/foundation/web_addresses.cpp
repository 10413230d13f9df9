#include "game/foundation/web_addresses.h"

#include "engine/json/json_record.h"
#include "engine/resources/asset.h"
#include "engine/resources/files.h"

SCENE_RECORD(WebAddresses, store, league)

const WebAddresses& WebAddresses::Get() {
  static const WebAddresses set = [] {
    auto text = ReadFile(ContentFile("settings/addresses.json"));
    auto read = text ? FromJson<WebAddresses>(*text) : std::nullopt;
    return read.value_or(WebAddresses());
  }();
  return set;
}
