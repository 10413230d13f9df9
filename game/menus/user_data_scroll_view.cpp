#include "game/menus/user_data_scroll_view.h"

#include <climits>

#include "engine/core/write_number.h"
#include "game/characters/posed_fighter.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/game_save.h"
#include "game/player_data/ranking_collection.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"
#include "game/widgets/character_select_scroll_view.h"

// ---- One value

void UserDataScrollViewItem::Setup(const std::string& value, bool counts) {
  if (titleText) titleText->text = key;
  valueText->text = value;
  if (!onceItCounts) return;
  node->SetActive(counts);
  node->Parent()->SetActive(node->Parent()->InChildren<UserDataScrollViewItem>());
}

void UserDataScrollViewItem::SetupImage(Picture* picture) {
  Setup("");
  valueImage->node->SetActive(true);
  valueImage->picture = Ref(picture);
}

void UserDataScrollViewItem::StampNewBest(int best) {
  auto& known = UserDataDictionary::Stats().BestsLookedAt;
  const int before = known.Get(key, best);
  newBest->SetActive(before != 0 && before != best);
  if (!known.All().contains(key) || before != best) known.Set(key, best);
}

// ---- The sheet

void UserDataScrollView::OnEnable() {
  if (isAdventureMode) return InitAdventureModeRecords();
  if (!characterSelection) return InitPlayerRecord();
  Listen(characterSelection->OnSelectionChanged, &UserDataScrollView::InitCharacterRecords);
  InitCharacterRecords(characterSelection->selection());
}

void UserDataScrollView::OnStart() {
  const CharacterNameID last = UserDataDictionary::Gamesave().LastPlayedPVPCharacter;
  if (characterSelection && last != CharacterNameID::UNKNOWN) characterSelection->SetSelection(last);
}

UserDataScrollViewItem& UserDataScrollView::ItemOf(const std::string& key) const {
  for (auto item : items->AllInChildren<UserDataScrollViewItem>(true))
    if (item->key == key) return *item;
  throw std::runtime_error("the sheet has no item for " + key);
}

void UserDataScrollView::AddBest(const std::string& key, int best, const std::string& value) {
  ItemOf(key).Setup(value, best != 0);
  ItemOf(key).StampNewBest(best);
}

static std::string CalculateWinRate(int wins, int played) {  // "33.33%", "50.0%"
  std::string rate = WithDecimals(played ? float(wins) / float(played) * 100 : 0, 2);
  if (rate.ends_with('0')) rate.pop_back();
  return rate + "%";
}

void UserDataScrollView::InitAdventureModeRecords() {
  auto& stats = UserDataDictionary::Stats();
  int place = 0;
  auto add = [&](int value) { AddItem("LK.Profile.Adv.Item" + std::to_string(++place), value); };
  add(int(UserDataDictionary::Gamesave().GetUniqueGameModePlayed(DataStructs::AdvGameMode::PUZZLE).size()));
  for (int value :
       {*stats.BattlesNoPower, *stats.Biggest_Combo, *stats.Maximum_Chains, *stats.FiredStunner, *stats.FiredIron,
        *stats.FiredColorEraserBall, *stats.Ink_Sequences, *stats.MostInkBubbles, int(stats.AverageShots())})
    add(value);
}

void UserDataScrollView::InitPlayerRecord() {
  auto& stats = UserDataDictionary::Stats();
  int place = 0, wins = stats.NetworkWins(), played = stats.NetworkPvPMatchesPlayed();
  auto next = [&] { return "LK.Profile.RankVS.Item" + std::to_string(++place); };
  AddItem(next(), CalculateWinRate(wins, played));
  AddItem(next(), WithCommas(wins) + " / " + WithCommas(played));
  const int fastest = stats.FastestVictory == INT_MAX ? 0 : *stats.FastestVictory;
  AddBest(next(), fastest,
          LanguageManager::GetTextFormat("LK.Profile.Seconds", {fastest ? WithCommas(fastest) : "--"}));
  for (int best : {*stats.WinStreak_Longest, *stats.MostBubblesRetained}) AddBest(next(), best, WithCommas(best));
  for (int value : {*stats.InkingSequencesTriggered, *stats.BeenInked}) AddItem(next(), value);
  next();  // a heading
  for (int best : {*stats.BiggestCombo_Ring, *stats.BiggestCombo_Cross, *stats.BiggestCombo_Bridge,
                   *stats.BiggestCombo_CrossBridge})
    AddBest(next(), best, LanguageManager::Counted("LK.Profile.Hits", best));
  next();
  for (int value :
       {*stats.Techniques_ReboundSave, *stats.Techniques_ReboundSuicide, *stats.Techniques_ReboundInterception,
        *stats.Techniques_ReboundCounter, *stats.Techniques_BeenIntercepted, *stats.Techniques_BeenCountered})
    AddItem(next(), value);
  next();
  AddItem(next(), stats.SuperBubbleShot_Stunner);
  AddItem(next(), stats.SuperBubbleShot_CannonBall);
  AddItem("LK.BUBBLE.RAINBOW_TRANSFOEMER", stats.SuperBubbleShot_RainbowTransformer);
  AddItem("LK.BUBBLE.VIRUS", stats.SuperBubbleShot_Virus);
  AddItem(next(), stats.SuperBubbleShot_Eraser);
  AddItem(next(), stats.StunBreaks);
  nothingYet->SetActive(!items->Find("List")->InChildren<UserDataScrollViewItem>());
}

void UserDataScrollView::InitCharacterRecords(CharacterNameID cid) {
  if (cid == CharacterNameID::UNKNOWN) return;
  auto& record = UserDataDictionary::Stats().GetCharacterPVPStats(cid);
  if (fighter) fighter->Show(cid);
  ItemOf("LK.Profile.Char.Item1").SetupImage(RankingCollection::GetRankSprite(record.BPRank()));
  AddItem("LK.Profile.Char.Item2", record.Bp);
  AddItem("LK.Profile.Char.Item3", CalculateWinRate(record.Win, record.TotalMatchPlayed()));
  AddItem("LK.Profile.Char.Item4", WithCommas(record.Win) + " / " + WithCommas(record.TotalMatchPlayed()));
  AddItem("LK.Profile.Char.Item5", record.WinStreakLongest);
}

SCENE_NAMES(UserDataScrollViewItem, key, onceItCounts, titleText, valueText, valueImage, newBest)
SCENE_NAMES(UserDataScrollView, isAdventureMode, characterSelection, fighter, items, nothingYet)
