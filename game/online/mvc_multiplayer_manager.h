// The quick lobby, NetworkLobbyDuel: it only looks for an opponent, and shows their record when there is one. Both
// choose with arrows until the clock takes whom they look at, and the page at the end of the battle offers the next
// one. While nobody comes, both sides can play on this device.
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
  static bool fightAnyLevel() { return Instance() && Instance()->search.anySkill; }  // the player agreed to that

  float MaximumHostTime = 10;  // seconds between two questions whether any opponent will do

  void FindMatch() override { StartAutoPlayGame(search.anySkill); }
  // 0 is the player here. The other side can be changed too, while nobody else plays it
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
  void ShowSearch(bool over);
  void CountHostTime();
  void AskForAnyLevel();
  void StartBotMatch();
  void ShowChoice();
  void RunClock();
  void LeaveWithOpponent();
  void GoOnToChoice();

  Ref<MatchFoundPanel> ChallengeDialog;
  std::vector<Ref<PosedFighter>> fighters;  // own, theirs
  std::vector<Ref<CharacterNameController>> names;
  std::vector<Ref<NameText>> players;
  std::vector<CharacterNameID> shown;
  Ref<Node> idle, searching, arrowsOfOther, clock;
  Ref<Label> secondsLeft;
  std::vector<Ref<Button>> whileChoosing;
  Ref<DialogPanel> question;  // whether any opponent will do

  SCENE_COMPONENT(MVC_Multiplayer_Manager, MVC_Multiplayer_Manager_Base)
};
