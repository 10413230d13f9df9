#include "game/widgets/language_button.h"

#include <algorithm>

#include "game/foundation/language_manager.h"
#include "game/player_data/settings.h"
#include "game/player_data/user_data_dictionary.h"

void LanguageButton::OnEnable() {
  m_Languages = LanguageManager::GetAllLanguageInfo();
  for (auto& arrow : {left, right}) arrow->node->SetActive(m_Languages.size() > 1);
  Listen(left->click, &LanguageButton::Previous);
  Listen(right->click, &LanguageButton::Next);
  auto current = std::find_if(m_Languages.begin(), m_Languages.end(),
                              [](auto info) { return info->language == LanguageManager::currentLanguage(); });
  index = current == m_Languages.end() ? 0 : size_t(current - m_Languages.begin());
  ShowEntry();
}

void LanguageButton::Go(int step) {
  LanguageManager::isOverridden = false;  // so that ShowEntry also saves the new language
  index = (index + m_Languages.size() + size_t(step)) % m_Languages.size();
  ShowEntry();
}

void LanguageButton::ShowEntry() {
  if (m_Languages.empty()) return;
  auto& shown = *m_Languages[index];
  LanguageManager::SetLanguage(shown.language);
  flag->picture = Get<Picture>("Countryflags/" + shown.flag);
  text->text = shown.localizedLanguageName;
  if (!*LanguageManager::isOverridden) UserDataDictionary::Settings().Language = shown.language;
}

SCENE_NAMES(LanguageButton, left, right, text, flag)
