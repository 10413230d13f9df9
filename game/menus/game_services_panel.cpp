#include "game/menus/game_services_panel.h"

#include "engine/ui/image.h"
#include "game/foundation/language_manager.h"
#include "game/player_data/social_ids.h"
#include "services/games/game_services.h"

void GameServicesPanel::Clear(const char* heading) {
  title->text = heading;
  for (Node* child : rows->Children()) Destroy(child);
}

// `words`: a name, and in the next line how to reach it.
void GameServicesPanel::AddRow(const std::string& words, const std::string& value, bool reached) {
  Node* made = row->Copy(rows.Get());
  size_t end = words.find('\n');
  made->Find("Name")->Get<Label>()->text = words.substr(0, end);
  if (end != words.npos) made->Find("How")->Get<Label>()->text = words.substr(end + 1);
  made->Find("Value")->Get<Label>()->text = value;
  if (reached) made->Get<Image>()->picture = ::Get<Picture>("Kit/CardYellow");
}

void GameServicesPanel::ShowAchievements() {
  auto panel = instance();
  panel->Clear("LK.GameServices.Achievements");
  for (auto& [name, value] : NamesOf(AchievementIds()).all) {
    std::string id = SocialIds::Of(AchievementIds(value));
    if (id.empty()) continue;
    int percent = int(GameServices::Progress(id));
    panel->AddRow(LanguageManager::GetTextFormat("LK.Achievement." + std::string(name)), std::to_string(percent) + " %",
                  percent >= 100);
  }
  Show();
}

void GameServicesPanel::ShowScores() {
  auto panel = instance();
  panel->Clear("LK.GameServices.Scores");
  for (auto& [words, id] :
       {std::pair("LK.GameServices.Ink", SocialIds::leaderboard_adventure_mode__total_inked_progress),
        {"LK.GameServices.Stars", SocialIds::leaderboard_adventure_mode__total_stars_earned}})
    panel->AddRow(LanguageManager::GetTextFormat(words), std::to_string(GameServices::Score(id)), false);
  Show();
}

SCENE_NAMES(GameServicesPanel, title, rows, row)
