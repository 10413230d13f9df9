// What the battle's rules take from the character catalogue.
#pragma once
#include <string>
#include <vector>

#include "game/battle_model/model/match_setup.h"

struct CatalogueEntry {
  struct Levels {
    int attack = 1, defence = 1, speed = 1;
  };
  CharacterNameID characterId = CharacterNameID::UNKNOWN;
  Levels status;
  std::string unlockType;
  float superMeterGainRateFactor = 1;
  Model::BubbleTypes middleSuper = Model::BubbleTypes::CannonBall;
};

const std::vector<CatalogueEntry>& Catalogue();
const CatalogueEntry& EntryOf(CharacterNameID id);
Model::SideSetup SideOf(const CatalogueEntry& own);
