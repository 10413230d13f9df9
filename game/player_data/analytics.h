// Tells the operators how the game is played: events with a few values, sent and forgotten.
#pragma once
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/names.h"

enum class Analytics_UserProperties { Mussels, Shells, Pearls, IsLeftHanded, PVP_Wins, PVP_Losses, PVP_Draws };
SCENE_ENUM(Analytics_UserProperties, Mussels, Shells, Pearls, IsLeftHanded, PVP_Wins, PVP_Losses, PVP_Draws)

struct GameResultInfo;

class Analytics {
public:
  using Value = std::variant<std::string, double, int64_t>;
  using Parameters = std::vector<std::pair<std::string, Value>>;

  static void Init();  // nothing is sent before; then the time spent in each scene is told by itself
  static void LogEvent(const std::string& name, const Parameters& parameters);
  static void TutorialComplete(bool isBasicTutorial, int numberOfSectionsSkipped, float timeToComplete);
  static void PVPComplete(const GameResultInfo& info, bool overLan);            // a ring battle between two players
  static std::string fixName(const std::string& id, const std::string& name) {  // of a clan: "IKA_COWBOY" counts as IKA
    return id.substr(0, id.find('_')) + "_" + name;
  }
  static void SetUserProperty(Analytics_UserProperties property, const std::string& value);

private:
  static void SceneFinished(const std::string& scene);
};
