// What the player has achieved and what is still ahead: a card for each achievement, how many there are, and the
// fighter whom the next one brings. On its second page the scores that the game services keep.
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "game/foundation/dynamic_panel.h"
#include "game/player_data/achievement_ids.h"

class GameServicesPanel : public DynamicUISingleton<GameServicesPanel> {
public:
  static void ShowAchievements();
  static void ShowScores();

  void AchievementsChosen(bool on);  // the two tabs
  void ScoresChosen(bool on);
  void SignInOrOut();  // of the game services

private:
  void ShowPage(bool achievements);
  void AddAchievement(AchievementIds id);
  void FillSide();

  Ref<Toggle> achievementsTab, scoresTab;
  std::vector<Ref<Node>> scores;  // ink, stars
  Ref<Node> cards, cop;
  Ref<Template> card;
  Ref<Label> count, copWords, signWords;
  Ref<Image> bar;

  SCENE_COMPONENT(GameServicesPanel, DynamicUISingleton<GameServicesPanel>)
};
