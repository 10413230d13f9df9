#include "game/economy/stakes/level_selection_corvessa_mode.h"

#include "game/economy/currency/crypto_currency.h"
#include "game/economy/stakes/level_selection.h"
#include "game/economy/stakes/public_wager_data.h"
#include "game/player_data/user_data_dictionary.h"

void LevelSelectionCorvessaMode::OnStart() {
  PublicWagerData::selectedWagerLevel = 1;
  for (int level = 1; level <= m_levelCount; level++) {
    auto card = m_levelButton->CopyFor(PublicWagerData::GetDataByLevel(level));
    card->toggle->changed.Add(this, [level](bool on) {
      if (on) PublicWagerData::selectedWagerLevel = level;
    });
    cards.push_back(card);
  }
  Refresh();
}

void LevelSelectionCorvessaMode::OnEnable() {
  Listen(*UserDataDictionary::OnCurrencyChanged, &LevelSelectionCorvessaMode::Refresh);
  Listen(*CryptoCurrency::OnCryptoCurrencyChanged, &LevelSelectionCorvessaMode::Refresh);
}

void LevelSelectionCorvessaMode::Refresh() {
  for (auto& card : cards) {
    card->Refresh();
    // All levels can be selected: the gems are checked only when the search for an opponent starts.
    card->overlay->node->SetActive(false);
  }
}

void LevelSelectionCorvessaMode::RefreshSelectedToggle() {
  for (auto& card : cards)
    if (card->level != PublicWagerData::selectedWagerLevel) card->toggle->Set(false);
}

SCENE_NAMES(LevelSelectionCorvessaMode, m_levelButton, m_levelCount, RefreshSelectedToggle)
