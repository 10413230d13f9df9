// Countries and names as players see them.
#pragma once
#include <string>

#include "server/protocol/flag.h"

class Picture;

class NetworkUtils {
public:
  static Picture* GetCountry(Flag flag);  // its flag; null for a number that names none
  // A stranger's name for any text: short, without marks for colours and sizes, and never a key of the languages.
  static std::string PlainName(const std::string& written);
  static int PlainCount(int64_t told);  // a stranger's points, wins or money: not below 0, nor beyond belief
  static std::string InsertSpacesInCamelCasingNaming(const std::string& text);  // "SouthKorea": "South Korea"
};
