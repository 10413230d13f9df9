// Countries and names as players see them.
#pragma once
#include <string>

#include "game/player_data/flag.h"

class Picture;

class NetworkUtils {
public:
  static Picture* GetCountry(Flag flag);  // its flag; null for a number that names none
  static std::string InsertSpacesInCamelCasingNaming(const std::string& text);  // "SouthKorea": "South Korea"
};
