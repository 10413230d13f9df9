// Every text the player reads, by its key "LK.Area.Item" in the language that is set. A key without a text shows as
// itself, so that a missing text never breaks a screen, and is named once in the log. Texts on screen follow a change
// of language at once.
#pragma once
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/core/global.h"
#include "game/foundation/language_data.h"

class LanguageManager {
public:
  static SystemLanguage currentLanguage();
  static bool SetLanguage(SystemLanguage language);  // false, and nothing changes, for a language without texts
  static SystemLanguage SystemDefault();             // that of the computer; English when we don't speak it

  static std::string GetText(const std::string& key);  // itself without a text, "" for a blank key
  // With its values, and "<br>" as line ends. What can't be formatted is logged and shown as it is.
  static std::string GetTextFormat(const std::string& key, const std::vector<std::string>& values = {});
  static std::string TryGetTextWithFormat(const std::string& key, const std::vector<std::string>& values);  // throws
  // "1 Shell", "3 Shells": where a language has a form for a single one it stands first, "{0} Shell|{0} Shells".
  static std::string Counted(const std::string& key, int count);
  static bool IsNullOrEmpty(const std::string& key);

  static void InvokeLanguageChage();                       // all texts anew, as when a panel opens
  static std::vector<LanguageInfo*> GetAllLanguageInfo();  // those offered to the player, in their order
  static LanguageTextData* GetTextData(SystemLanguage language);
  static std::string GetResourceFolder(SystemLanguage language);

  static inline Global<bool> isGiven;  // for this start, whatever the player's record says
  static inline Global<Event<>> OnLanguageChanged;
};
