// Links that open the game. A league sends its players one for each match: both are led into the same private room.
// A link waits until its player is signed in and in no battle.
#pragma once
#include <map>

#include "game/foundation/singleton.h"

class VorlankDeepLinkManage : public Singleton<VorlankDeepLinkManage> {
public:
  void Instance_LinkActivated(std::string link);
  static std::map<std::string, std::string> DecodeQueryParameters(const std::string& link);  // of its query, as written

  void OnCreate() override;

private:
  void TryToEnterLeague();  // every second, until the lobby has begun
  void OnSceneBegins(const std::string& scene);
  std::string league;  // the link that waits
  bool told = false;   // that somebody has to sign in for it

  SCENE_COMPONENT(VorlankDeepLinkManage, Component)
};
