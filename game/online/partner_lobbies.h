// Where the partner platform has a hand in the internet lobby: a choice between its kinds of matches, and two sheets
// that find one for gems. Whoever closes the first sheet plays for gems no longer; the other one stands by from then
// on.
#pragma once
#include "engine/ui/toggle.h"
#include "game/foundation/dynamic_panel.h"

class NetworkLobbyCorvessa : public PopupCanvas<NetworkLobbyCorvessa> {
public:
  void PrizedLobbyClicked();       // for gems
  void PublicLobbyClicked();       // for pearls and shells
  void PrivateLobbyClicked();      // with a friend
  void PrivateLobbyVOSKClicked();  // the league's match that one was invited to

  void OnStart() override;

  SCENE_COMPONENT(NetworkLobbyCorvessa, PopupCanvas<NetworkLobbyCorvessa>)
};

class GemLobby : public PopupPanel {  // what both sheets do
public:
  bool CheckForEnoughCurrency() const;  // for the chosen stake
  void ClickFindMatch();
  void ClickSkillType(bool anybody);
  void LeaveGems();  // for all other matches

  void OnEnable() override;

private:
  void ReadGems();

  Ref<Toggle> anybody;

  SCENE_COMPONENT(GemLobby, PopupPanel)
};

class PublicLobbyCorvessa : public GemLobby {
public:
  static void Show();
  void OnEnable() override;

  SCENE_COMPONENT(PublicLobbyCorvessa, GemLobby)
};

class PrivateLobbyQJP : public GemLobby {
public:
  static void Show();

  SCENE_COMPONENT(PrivateLobbyQJP, GemLobby)
};
