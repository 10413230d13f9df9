#include "game/economy/currency/currency_collection.h"

#include <algorithm>

#include "game/foundation/json_asset.h"
#include "game/foundation/language_manager.h"

static std::string TitleCase(std::string name) {
  for (size_t from = 0; from < name.size();) {
    size_t to = std::min(name.find(' ', from), name.size());
    std::string_view word(name.data() + from, to - from);
    if (std::ranges::any_of(word, [](unsigned char c) { return std::islower(c); }))
      for (size_t i = from; i < to; i++) {
        auto c = static_cast<unsigned char>(name[i]);
        name[i] = char(i == from ? std::toupper(c) : std::tolower(c));
      }
    from = to + 1;
  }
  return name;
}

std::string CurrencyData::TitleCaseUnitName() const { return TitleCase(unitName); }
std::string CurrencyData::TitleCasePluralName() const { return TitleCase(pluralName); }

CurrencyData CurrencyCollection::Get(Currency id) {
  auto& all = Catalogue<CurrencyCollection>("CurrencyCollection").items;
  auto found = std::ranges::find(all, id, &CurrencyData::id);
  return found == all.end() ? CurrencyData() : *found;
}

std::string CurrencyCollection::GetDisplayName(Currency id) {
  return LanguageManager::GetText("LK.rewards." + Get(id).TitleCasePluralName());
}

std::unique_ptr<CurrencyCollection> LoadAsset(const std::string& path, CurrencyCollection*) {
  return LoadJsonAsset<CurrencyCollection>(path);
}
