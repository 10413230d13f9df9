// The quick lobby, NetworkLobbyDuel. It searches for an opponent and shows their name, points and results. Both players
// choose fighters with arrow buttons until the time is up, and the result page offers a rematch. While the search runs,
// two players can also play on this device.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/foundation/generic_functions.h"
#include "game/online/mvc_multiplayer_manager_base.h"

class NameText;
class PosedFighter;
class CharacterNameController;
class DialogPanel;
class MatchFoundPanel;

class MVC_Multiplayer_Manager : public MVC_Multiplayer_Manager_Base {
public:
  // Whether the player has agreed to opponents of any skill.
  static bool fightAnyLevel() { return Instance() && Instance()->search.anySkill; }

  float MaximumHostTime = 10;  // seconds of searching before the player is asked whether to accept any opponent

  void FindMatch() override { StartAutoPlayGame(search.anySkill); }
  // Player 0 is this device's player. Player 1's fighter can be changed only if both play on this device.
  void CharacterNext(int playerID) { Step(playerID, GenericFunctions::NextEnum<CharacterNameID>); }
  void CharacterPrevious(int playerID) { Step(playerID, GenericFunctions::PrevEnum<CharacterNameID>); }
  void ClickedCharacterLocked(int playerId);

  void OnReceivedPlayerData(const NetworkUserInfo& opponent) override;

  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;

protected:
  RematchNegotiation::Lobby KindOfLobby() const override { return RematchNegotiation::Lobby::Quick; }
  void OnRematchAgreed() override;
  void ShowResults() override;
  void HideResults() override;

private:
  void Step(int playerID, CharacterNameID (*next)(CharacterNameID));
  void ShowSearch(bool isOver);
  void UpdateHostTimeout();
  void AskForAnyLevel();
  void AcceptAnyLevel();
  void StartBotMatch();
  void ShowChosenFighters();
  void UpdateCountdown();
  void LeaveIfOpponentLeft();
  void StartCharacterSelect();

  Ref<MatchFoundPanel> ChallengeDialog;
  std::vector<Ref<PosedFighter>> fighters;  // this player's, then the opponent's
  std::vector<Ref<CharacterNameController>> names;
  std::vector<Ref<NameText>> players;
  std::vector<CharacterNameID> shown;
  Ref<Node> idle, searching, opponentArrows, clock;
  Ref<Label> secondsLeft;
  std::vector<Ref<Button>> choiceButtons;
  Ref<DialogPanel> question;  // asks whether to accept any opponent

  SCENE_COMPONENT(MVC_Multiplayer_Manager, MVC_Multiplayer_Manager_Base)
};
