#include "game/foundation/web_addresses.h"

#include "engine/app/browser.h"
#include "engine/core/log.h"
#include "game/foundation/json_asset.h"
#include "services/cloud/cloud_database.h"

SCENE_RECORD(WebAddresses, site, support, social, socialApp, followed, followedApp, store, rate, league)

const WebAddresses& WebAddresses::Get() {
  static const WebAddresses set = [] {
    auto read = LoadJsonAsset<WebAddresses>("settings/addresses");
    return read ? *read : WebAddresses();
  }();
  return set;
}

void WebAddresses::Open(const std::string& page) {
  const std::string address = page.starts_with("/") ? Cloud().address + page : page;
  if (!OpenInBrowser(address)) LogWarning("The browser didn't open " + address);
}
