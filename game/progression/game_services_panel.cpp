#include "game/progression/game_services_panel.h"

#include "engine/core/write_number.h"
#include "game/economy/currency/currency_button.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/achievement_ids.h"
#include "game/player_data/achievement_info.h"
#include "game/player_data/once.h"
#include "game/player_data/owned_characters.h"
#include "game/player_data/social_ids.h"
#include "game/progression/gpg_demo1.h"
#include "game/progression/match_achievements.h"
#include "services/games/game_services.h"

namespace {

std::string SeenKey(AchievementIds id) { return NameOf(id) + "_Seen"; }

// A sort key: newly earned achievements come first, then unearned ones by progress, then earned ones already seen.
float SortKey(AchievementIds id) {
  if (IsAchievementUnlocked(id)) return StoredFlag{SeenKey(id)} ? 2 : -1;
  auto way = AchievementInfo::Progress(id);
  return 1 - float(way.done) / float(way.total);
}

std::vector<AchievementIds> Earnable() {
  std::vector<AchievementIds> all;
  for (auto& [name, value] : NamesOf(AchievementIds()).all)
    if (AchievementIds(value) != AchievementIds::TEST_ACHIEVEMENT) all.push_back(AchievementIds(value));
  return all;
}

std::vector<AchievementIds> SortedAchievements() {
  auto all = Earnable();
  std::ranges::stable_sort(all, {}, SortKey);
  return all;
}

}  // namespace

void GameServicesPanel::ShowAchievements() {
  CheckAchievements();  // unlocks achievements earned since the title screen opened
  instance()->ShowPage(true);
}

void GameServicesPanel::ShowScores() { instance()->ShowPage(false); }

void GameServicesPanel::ShowPage(bool achievements) {
  achievementsTab->on = achievements;
  scoresTab->on = !achievements;
  AchievementsChosen(achievements);
  ScoresChosen(!achievements);
  Show();
}

static void Name(Node* card, const std::string& key) {
  std::tie(card->Find("Name")->Get<Label>()->text, card->Find("How")->Get<Label>()->text) =
      AchievementInfo::NameAndCondition(key);
}

static void ShowAchievement(Node* made, AchievementIds id) {
  const auto way = AchievementInfo::Progress(id);
  const bool earned = IsAchievementUnlocked(id);
  Name(made, "LK.Achievement." + NameOf(id));
  made->Find("Medal")->Get<Image>()->picture =
      ::Get<Picture>("Medals/" + AchievementInfo::Get(id).medal + (earned ? "" : "Open"));
  made->Find("Done")->SetActive(earned);
  AchievementInfo::ShowReward(id, made->Find("Reward"));
  made->Find("Bar")->SetActive(!earned && way.total > 1);
  made->Find("Bar/Filled")->Get<Image>()->fill = float(way.done) / float(way.total);
  made->Find("Bar/Label")->Get<Label>()->text = WithCommas(way.done) + " / " + WithCommas(way.total);
  if (earned) made->Get<Image>()->color = {1, 0.94f, 0.72f, 1};  // a warm white
}

void GameServicesPanel::AchievementsChosen(bool on) {
  if (!on) return;
  for (Node* child : cards->Children()) Destroy(child);
  for (auto id : SortedAchievements()) {
    ShowAchievement(card->Copy(cards.Get()), id);
    if (IsAchievementUnlocked(id) && !StoredFlag{SeenKey(id)}) StoredFlag{SeenKey(id)} = true;
  }
  UpdateSidePanel();
}

void GameServicesPanel::ScoresChosen(bool on) {
  if (!on) return;
  using enum AchievementIds;
  struct Kept {
    const char *name, *id;
    std::vector<AchievementIds> earns;  // from the easiest
  };
  const Kept kept[] = {
      {"LK.GameServices.Ink",
       SocialIds::leaderboard_adventure_mode__total_inked_progress,
       {THEY_ARE_FINISHED, NOW_IT_IS_OVER}},
      {"LK.GameServices.Stars",
       SocialIds::leaderboard_adventure_mode__total_stars_earned,
       {YOU_CRACK_ME_UP, YOU_REALLY_CRACK_ME_UP, MASTER_CEPHALOPOD, LORD_OF_THE_TENTACLES, YOU_SERIOUSLY_CRACK_ME_UP}}};
  for (size_t i = 0; i < scores.size(); i++) {
    Node* head = scores[i]->Find("Head");
    Name(head, kept[i].name);
    head->Find("Score")->Get<Label>()->text = WithCommas(int(GameServices::Score(kept[i].id)));
    auto next = std::ranges::find_if_not(kept[i].earns, IsAchievementUnlocked);
    ShowAchievement(scores[i]->Find("Next"), next == kept[i].earns.end() ? kept[i].earns.back() : *next);
  }
  signInText->text = GameServices::Authenticated() ? "LK.GameServices.SignOut" : "LK.MenuTitle.LeaderBD.Popup.Login";
  UpdateSidePanel();
}

void GameServicesPanel::SignInOrOut() {
  auto services = FindFirst<GPGDemo1>();
  if (!services) return;  // GPGDemo1 exists only on the title screen
  if (!GameServices::Authenticated()) return services->OnShowLeaderBoard();
  services->OnLogOut();
  Close();
}

void GameServicesPanel::UpdateSidePanel() {
  const auto all = Earnable();
  const auto earned = std::ranges::count_if(all, [&](auto id) { return IsAchievementUnlocked(id); });
  count->text =
      LanguageManager::GetTextFormat("LK.Achievements.Count", {std::to_string(earned), std::to_string(all.size())});
  bar->fill = float(earned) / float(all.size());
  const auto days = AchievementInfo::Progress(AchievementIds::OCEAN_CRUISE_5);
  cop->SetActive(!OwnsCharacter(CharacterNameID::TAKO_COP));
  copText->text = LanguageManager::GetTextFormat("LK.Achievements.Cop", {std::to_string(days.total - days.done)});
}

SCENE_NAMES(GameServicesPanel, achievementsTab, scoresTab, scores, cards, cop, card, count, copText, signInText, bar,
            AchievementsChosen, ScoresChosen, SignInOrOut)
