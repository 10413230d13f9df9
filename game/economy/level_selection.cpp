#include "game/economy/level_selection.h"

#include "game/economy/currency_collection.h"
#include "game/economy/public_wager_data.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"

void LevelSelection::OnEnable() {
  CheckForNewLevelUnlocks();
  PublicWagerData::DropUnpayableLevel();
  Refresh();
}

void LevelSelection::CheckForNewLevelUnlocks() {
  int reached = 1;
  for (auto& level : PublicWagerData::Levels())
    if (level.IsOpen()) reached = level.m_Level;
  auto& known = UserDataDictionary::Stats().PublicMatch_CurrentLevel;
  if (known < reached) known = reached;
}

void LevelSelection::Refresh() {
  const WagerData& level = PublicWagerData::GetSelectedWagerData();
  currency->picture = CurrencyCollection::Get(level.m_currency).icon;
  m_wager->text = level.m_wager == 0 ? LanguageManager::GetText("LK.Lobby.NoStake") : std::to_string(level.m_wager);
  m_price->text = LanguageManager::GetTextFormat("LK.Lobby.Prize", {std::to_string(level.m_price)});
}

void LevelSelection::Next() {
  const int now = PublicWagerData::GetSelectedWagerData().m_Level;
  const WagerData& next = PublicWagerData::GetDataByLevel(now + 1);
  if (!next.IsOpen() && now == 1)
    DialogManager::Show("LK.Lobby.WagerLockMsgTitle",
                        LanguageManager::GetTextFormat("LK.Lobby.WagerLockMsg", {std::to_string(next.m_minWins)}),
                        "LK.MenuTitle.Ads.Error.Close");
  auto& levels = PublicWagerData::Levels();
  auto offered = std::find_if(levels.begin() + now, levels.end(),
                              [](auto& level) { return level.IsOpen() && level.HasUserGotEnoughCurrency(); });
  PublicWagerData::selectedWagerLevel = offered == levels.end() ? 1 : offered->m_Level;
  Refresh();
}

SCENE_NAMES(LevelSelection, currency, m_wager, m_price, Next)
