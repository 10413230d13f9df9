// A character's id in its other forms: display name, number within the clan, id in data files, asset names.
// Unknown ids never fail: they get the fall-backs of each operation.
#pragma once
#include <string>

#include "game/foundation/character_name_id.h"

class CharNameIDConverter {
public:
  static std::string ToString(CharacterNameID id);            // Ika_Secret_Agent
  static std::string ToString(const std::string& name);       // the same for any text: TAKO_HERO gives Tako_Hero
  static std::string ToString_NameOnly(CharacterNameID id);   // Secret_Agent
  static std::string CharNameIdToJSonId(CharacterNameID id);  // Ika_11
  static CharacterNameID JSonIdToCharNameId(const std::string& id);
  static int StageOrder(CharacterNameID id);  // the number within the clan; 100 for those outside it
  static CharacterClan GetClan(CharacterNameID id);
};

class AnimConverter {
public:
  static std::string ToString(int animation);  // "Attack_Charge_Lead"; empty outside the 17
};

// The numbering of the first 28 characters that the older screens use.
class CharacterIdConverter {
public:
  static std::string GetCharacterNameFromId_0to13(int id, CharacterClan clan);  // empty outside the two clans
  static std::string GetCharacterNameWithRaceFromId_0to13(int id, CharacterClan clan);
  static std::string GetTakoNameFromId_0to13(int id);
  static std::string GetIkaNameFromId_0to13(int id);
  static std::string GetNameFromId_0to27(int id);
  static std::string GetNameWithRace_0to27(int id);
  static CharacterClan GetRaceFromId_0to27(int id);
};
