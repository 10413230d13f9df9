#include "game/menus/player_profile_canvas.h"

#include <climits>
#include "engine/core/write_number.h"

#include "game/characters/character_asset_loader.h"
#include "game/foundation/language_manager.h"
#include "game/menus/network_utils.h"
#include "game/menus/posed_fighter.h"
#include "game/player_data/game_save.h"
#include "game/player_data/ranking_collection.h"
#include "game/player_data/settings.h"
#include "game/player_data/stats.h"
#include "game/player_data/user_data_dictionary.h"

void PlayerProfileGeneralCanvas::OnEnable() {
  Listen(*UserDataDictionary::OnUserDataChanged, &PlayerProfileGeneralCanvas::OnUserDataChanged);
  Fill();
}

void PlayerProfileGeneralCanvas::Fill() {
  auto& settings = UserDataDictionary::Settings();
  auto& stats = UserDataDictionary::Stats();
  auto number = [](const Ref<Label>& label, int value) { label->text = std::to_string(value); };
  m_userName->text = NetworkUtils::PlainName(settings.UserName);
  m_flag->picture = Ref<Picture>(NetworkUtils::GetCountry(settings.UserFlag));
  number(m_PPCount, stats.PlayerPoints), number(m_highScore, stats.AllTimeHighScore),
      number(m_currentStreak, stats.WinStreak_Current);
  number(m_wins, stats.NetworkWins()), number(m_loose, stats.NetworkLoses()), number(m_draw, stats.NetworkDraws());

  auto& best = stats.GetHighestRank();
  int toNext = RankingCollection::BPtoNextRank(best.Bp);
  number(m_BestBattlePoints, best.Bp), number(m_BPToNextRank, toNext);
  m_BPToNextRank->node->SetActive(toNext != -1);
  m_BPToNextRankText->text = toNext == -1 ? "LK.Profile.General.MaxRankReached" : "LK.Profile.General.TillNextRank";
  m_rank->picture = Ref<Picture>(RankingCollection::GetRankSprite(best.BPRank()));
  auto shown = best.Bp > 0 ? best.characterName : CharacterNameID::TAKO_HERO;
  CharacterAssetLoader::Get(shown, this, [this](auto& loader) {
    m_bestCharacter->picture =
        Ref<Picture>(loader.LoadPoseCollection().GetPose(Model::GameResult::Player1_Won, true, false));
  });
}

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

void UserDataScrollView::Clear() {
  if (!row) return;
  for (Node* old : rows->Children()) Destroy(old);
}

Node* UserDataScrollView::PlaceFor(const std::string& key) const {
  for (auto place : rows->AllInChildren<RecordPlace>(true))
    if (place->key == key) return place->node;
  return nullptr;
}

Node* UserDataScrollView::AddItem(const std::string& key, const std::string& value, bool second) {
  Node* item = row ? row->Copy(rows.Get()) : PlaceFor(key);
  if (!item) return nullptr;  // a heading, which the sheet writes itself
  const char* const bullet = !row ? "" : second ? "     \t• " : "  • ";
  if (Node* words = item->Find("Label")) words->Get<Label>()->text = bullet + LanguageManager::GetText(key);
  item->Find("Value")->Get<Label>()->text = value;
  return item;
}

// One that was beaten since the player last looked is stamped, once.
void UserDataScrollView::AddBest(const std::string& key, int best, const std::string& value, bool second) {
  Node* stamp = AddItem(key, value, second)->Find("NewBest");
  if (!stamp) return;  // in plain rows
  auto& known = UserDataDictionary::Stats().BestsLookedAt;
  const int before = known.Get(key, best);
  stamp->SetActive(before != 0 && before != best);
  if (!known.All().contains(key) || before != best) known.Set(key, best);
}

static std::string WinRate(int wins, int played) {  // "33.33%", "50.0%"
  std::string rate = WithDecimals(played ? float(wins) / float(played) * 100 : 0, 2);
  if (rate.ends_with('0')) rate.pop_back();
  return rate + "%";
}

void UserDataScrollView::InitAdventureModeRecords() {
  Clear();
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
  Clear();
  auto& stats = UserDataDictionary::Stats();
  int place = 0, wins = stats.NetworkWins(), played = stats.NetworkPvPMatchesPlayed();
  auto next = [&] { return "LK.Profile.RankVS.Item" + std::to_string(++place); };
  AddItem(next(), WinRate(wins, played));
  AddItem(next(), std::to_string(wins) + " / " + std::to_string(played));
  const int fastest = stats.FastestVictory == INT_MAX ? 0 : *stats.FastestVictory;
  AddBest(next(), fastest,
          LanguageManager::GetTextFormat("LK.Profile.Seconds", {fastest ? std::to_string(fastest) : "--"}));
  for (int best : {*stats.WinStreak_Longest, *stats.MostBubblesRetained}) AddBest(next(), best, std::to_string(best));
  for (int value : {*stats.InkingSequencesTriggered, *stats.BeenInked}) AddItem(next(), value);
  AddItem(next(), "");
  for (int best : {*stats.BiggestCombo_Ring, *stats.BiggestCombo_Cross, *stats.BiggestCombo_Bridge,
                   *stats.BiggestCombo_CrossBridge})
    AddBest(next(), best, std::to_string(best) + " " + LanguageManager::GetText("LK.Profile.Hits"), true);
  AddItem(next(), "");
  for (int value :
       {*stats.Techniques_ReboundSave, *stats.Techniques_ReboundSuicide, *stats.Techniques_ReboundInterception,
        *stats.Techniques_ReboundCounter, *stats.Techniques_BeenIntercepted, *stats.Techniques_BeenCountered})
    AddItem(next(), value, true);
  AddItem(next(), "");
  AddItem(next(), stats.SuperBubbleShot_Stunner, true);
  AddItem(next(), stats.SuperBubbleShot_CannonBall, true);
  AddItem("LK.BUBBLE.RAINBOW_TRANSFOEMER", stats.SuperBubbleShot_RainbowTransformer, true);
  AddItem("LK.BUBBLE.VIRUS", stats.SuperBubbleShot_Virus, true);
  AddItem(next(), stats.SuperBubbleShot_Eraser, true);
  AddItem(next(), stats.StunBreaks);
}

void UserDataScrollView::InitCharacterRecords(CharacterNameID cid) {
  Clear();
  if (cid == CharacterNameID::UNKNOWN) return;
  auto& record = UserDataDictionary::Stats().GetCharacterPVPStats(cid);
  if (fighter) fighter->Show(cid);
  Node* picture = AddItem("LK.Profile.Char.Item1", "")->Find("Picture");
  picture->SetActive(true);
  picture->Get<Image>()->picture = Ref<Picture>(RankingCollection::GetRankSprite(record.BPRank()));
  AddItem("LK.Profile.Char.Item2", record.Bp);
  AddItem("LK.Profile.Char.Item3", WinRate(record.Win, record.TotalMatchPlayed()));
  AddItem("LK.Profile.Char.Item4", std::to_string(record.Win) + " / " + std::to_string(record.TotalMatchPlayed()));
  AddItem("LK.Profile.Char.Item5", record.WinStreakLongest);
}

SCENE_NAMES(PlayerProfileCanvas)
SCENE_NAMES(PlayerProfileCanvasLoader)
SCENE_NAMES(PlayerProfileGeneralCanvas, m_userName, m_wins, m_loose, m_draw, m_PPCount, m_currentStreak, m_highScore,
            m_BestBattlePoints, m_BPToNextRank, m_BPToNextRankText, m_flag, m_rank, m_bestCharacter)
SCENE_NAMES(RecordPlace, key)
SCENE_NAMES(UserDataScrollView, isAdventureMode, characterSelection, fighter, rows, row)
