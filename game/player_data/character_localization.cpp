#include "game/player_data/character_localization.h"

#include "game/foundation/character_global_info.h"
#include "game/foundation/language_manager.h"

std::string CharacterLocalization::GetTxtKey(CharacterNameID cid, const std::string& textKey) {
  return "LK.Character." + NameOf(cid) + "." + textKey;
}

std::string CharacterLocalization::GetCharacterLocalization(const std::string& textKey) const {
  return LanguageManager::GetText(GetTxtKey(characterId, textKey));
}

std::string CharacterLocalization::clan() const {
  if (!LanguageManager::IsNullOrEmpty(GetTxtKey(characterId, "customClanName")))
    return GetCharacterLocalization("customClanName");
  return LanguageManager::GetText("LK." + NameOf(Character_GlobalInfo::GetClan(characterId)));
}

std::optional<std::string> CharacterLocalization::GetSpecialOpponentQuote(CharacterNameID opponentId) const {
  const std::string key = GetTxtKey(characterId, "SpecOp." + NameOf(opponentId));
  if (LanguageManager::IsNullOrEmpty(key)) return std::nullopt;
  return LanguageManager::GetText(key);
}
