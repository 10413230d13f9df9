#include "game/battle_model/model/catalogue.h"

#include <algorithm>
#include <stdexcept>

#include "engine/json/json_record.h"
#include "engine/resources/files.h"
#include "game/battle_model/model/grid_file.h"
#include "game/battle_model/model/model_constants.h"

using namespace Model;

SCENE_RECORD(CatalogueEntry::Levels, attack, defence, speed)
SCENE_RECORD(CatalogueEntry, characterId, status, unlockType, superMeterGainRateFactor, middleSuper)

const std::vector<CatalogueEntry>& Catalogue() {
  static const auto entries = FromJson<std::vector<CatalogueEntry>>(
      ReadFile(ContentFile("NetworkDataCollection/CharacterDataCollecion.json")).value_or(""));
  if (!entries) throw std::runtime_error("The content has no character catalogue");
  return *entries;
}

const CatalogueEntry& EntryOf(CharacterNameID id) {
  const auto found = std::ranges::find(Catalogue(), id, &CatalogueEntry::characterId);
  if (found == Catalogue().end()) throw std::runtime_error("The catalogue lacks " + NameOf(id));
  return *found;
}

SideSetup SideOf(const CatalogueEntry& own) {
  SideSetup side;
  side.character = own.characterId;
  side.attack = own.status.attack;
  side.speed = own.status.speed;
  side.superMeterGainRateFactor = own.superMeterGainRateFactor;
  side.middleSuper = own.middleSuper;
  side.minBubbleCountForInkSequence =
      Model_Constants::InkMinimumByDefence[size_t(std::clamp(own.status.defence, 1, 4) - 1)];
  side.grid = LoadGrid(CharacterGridName(own.characterId));
  return side;
}
