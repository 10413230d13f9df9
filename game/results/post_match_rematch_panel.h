// Offers a rematch after an online match. Shows both players' answers (`RematchNegotiation`), then opens the selection
// of fighters or returns to the lobby. If the opponent has left, the player can search for another one.
#pragma once
#include "engine/ui/label.h"
#include "game/results/rematch_progress_bar.h"

class PostMatchRematchPanel : public Component {
public:
  enum class RematchStates { Invitation = 0, Decline = 1, Wager = 2, Waiting = 3, ReturningToLobby = 4 };

  RematchStates RematchState() const { return state; }

  void AnswerEarly(bool yes);  // applies the answer given on the result page before this panel opened
  void AcceptInvitation();
  void DeclineInvitation();
  void GotoLobby();
  void StartRematch();

  void OnEnable() override;
  void OnFrame() override;

private:
  RematchStates CurrentState() const;
  void SetState(RematchStates next);
  void StartCountdown();
  void ShowOpponentLeft();
  void ChooseWager();
  Routine GotoLobbyWait();
  void FindAnother();
  void ShowReturning(const char* words);

  Ref<Node> acceptInvitationPanel, declinePanel, waitingPanel, returningToLobbyPanel, wagerSelectionPanel;
  Ref<RematchProgressBar> acceptInvProBar, wagerSelectionProBar;
  Ref<Label> outcomeText, InvOpponnentUserName, WaitingOpponnentUserName, declineInvUserName, returningText;
  RematchStates state = RematchStates::Invitation;

  SCENE_COMPONENT(PostMatchRematchPanel, Component)
};
SCENE_ENUM(PostMatchRematchPanel::RematchStates, Invitation, Decline, Wager, Waiting, ReturningToLobby)
