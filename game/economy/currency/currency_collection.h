// The icon and names of each currency.
#pragma once
#include "engine/graphics/picture.h"
#include "engine/resources/asset.h"
#include "game/foundation/item_ids.h"

struct CurrencyData {
  Currency id = Currency::PEARL;
  Ref<Picture> icon;
  std::string unitName, pluralName;

  std::string TitleCaseUnitName() const;  // "Pearl"; a name in capitals stays unchanged
  std::string TitleCasePluralName() const;
};
SCENE_RECORD(CurrencyData, id, icon, unitName, pluralName)

class CurrencyCollection : public Asset {  // content/NetworkDataCollection/CurrencyCollection.json
public:
  std::vector<CurrencyData> items;

  static CurrencyData Get(Currency id);            // empty if the catalogue doesn't contain the currency
  static std::string GetDisplayName(Currency id);  // the plural, in the player's language
};
SCENE_RECORD(CurrencyCollection, items)
std::unique_ptr<CurrencyCollection> LoadAsset(const std::string& path, CurrencyCollection*);
