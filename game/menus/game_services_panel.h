// The lists of the game services: the player's achievements, or scores.
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"

class GameServicesPanel : public DynamicUISingleton<GameServicesPanel> {
public:
  static void ShowAchievements();
  static void ShowScores();

private:
  void Clear(const char* heading);
  void AddRow(const std::string& words, const std::string& value, bool reached);

  Ref<Label> title;
  Ref<Node> rows;
  Ref<Template> row;

  SCENE_COMPONENT(GameServicesPanel, DynamicUISingleton<GameServicesPanel>)
};
