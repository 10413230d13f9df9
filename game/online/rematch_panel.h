// Over the battle's game-over page: asks the opponent for another match, and answers them. Each state shows the things
// listed for it. Whoever has no shells left has to get some first, and the other side is told to wait.
#pragma once
#include <set>

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"
#include "game/network/controller_network_message.h"

class NameText;

class RematchPanel : public Component {
public:
  using Message = Controller_Network_Message;

  static RematchPanel* Instance();  // of the scene; null when it has none

  void SendNetworkMessage(Message message, bool showWaitingMessage);
  void ButtonYes();
  void ButtonNo();
  void TopUpShells();              // there are some now
  bool WantsSameFighters() const;  // has asked for them here, or agreed

  void OnCreate() override;
  void OnEnable() override;

private:
  using State = std::vector<Ref<Node>>;

  void OnMessageReceived(Message message);
  void Accepted(bool sameFighters);
  void OnCurrencyChanged();
  void TellOtherLobby(Message message);
  void HearOtherLobby();
  void CleanUp();
  void LetAsk(bool may);
  void HearWhileAsked(Message message);
  void SayNoAgain(Message question);
  void StopWaiting();
  void ShowState(const State& state);
  void Ask(Message question);  // alone: its own buttons answer it

  Ref<::Image> Image;
  Ref<Node> waysOn;               // the page's own buttons
  std::vector<Ref<Button>> asks;  // those of them that ask for another match
  std::vector<Ref<NameText>> OtherPlayerName;
  State State_WaitingForResponse, State_Refused, State_AskedForRematch_CharacterSelect,
      State_AskedForRematch_SameCharacters, State_YouNeedToTopUp, State_TheyNeedToTopUp, State_YouHaveToppedUp,
      State_TheyHaveToppedUp;
  Message LastMessage = Message::NA, wished = Message::NA;  // theirs, and what was asked or accepted here
  double saidNoAt = 0;
  std::set<Message> refused, denied;  // here, and by them
  bool askedFromOtherLobby = false, lacksShells = false;

  SCENE_COMPONENT(RematchPanel, Component)
};
