// Panels of the internet lobby for players of a partner platform: a choice between the kinds of matches, and two panels
// that search for a match for gems. Closing PublicLobbyCorvessa returns to the normal lobby, without gems; after
// closing PrivateLobbyQJP, the lobby keeps offering matches for gems.
#pragma once
#include "engine/ui/toggle.h"
#include "game/foundation/dynamic_panel.h"

class NetworkLobbyCorvessa : public PopupCanvas<NetworkLobbyCorvessa> {
public:
  void PrizedLobbyClicked();       // matches for gems
  void PublicLobbyClicked();       // matches for pearls and shells
  void PrivateLobbyClicked();      // matches with a friend
  void PrivateLobbyVOSKClicked();  // a league match from an invitation link

  void OnStart() override;

  SCENE_COMPONENT(NetworkLobbyCorvessa, PopupCanvas<NetworkLobbyCorvessa>)
};

class GemLobby : public PopupPanel {  // base of both search panels
public:
  bool CheckForEnoughCurrency() const;  // whether the player can pay the chosen stake
  void ClickFindMatch();
  void ClickSkillType(bool anybody);
  void LeaveGemLobby();  // returns to the normal lobby

  void OnEnable() override;

private:
  void FetchGems();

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
