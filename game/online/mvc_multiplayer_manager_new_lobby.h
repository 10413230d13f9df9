// The internet lobby, NetworkLobbyNew. It finds public matches, and private ones by a number. If nobody joins a public
// match, the host plays against a bot that looks like a player.
#pragma once
#include "engine/ui/text_field.h"
#include "game/online/challenging_accept_canvas.h"
#include "game/online/mvc_multiplayer_manager_base.h"

class MVC_Multiplayer_Manager_NewLobby : public MVC_Multiplayer_Manager_Base {
public:
  enum SkillType : int { AllSkill = 0, MySkill = 1 };
  static constexpr float PublicMatchTimeout_UseBot = 15;

  static SkillType m_skillType() { return Instance() && Instance()->search.anySkill ? AllSkill : MySkill; }
  // Private matches: the room's number, which a friend enters or a league provides, and the panels that show the
  // opponent while the host accepts or declines
  Ref<Label> Txt_PrivateMatchPin, Txt_PrivateVOSKMatchPin, pinCaption;
  Ref<TextField> pinField;
  Ref<Node> m_joinRoomCanvas, m_waitingForOpponentCanvas, m_waitingForOpponentVOSKCanvas;
  Ref<ChallengingAcceptCanvas> m_challengeAcceptCanvas, m_challengeWaitingCanvas, m_challengeDeclineCanvas;

  void ClickSkillType(SkillType type) { search.anySkill = type == AllSkill; }
  void Click_FindMatch();
  void AcceptAnybody() { search.acceptsAnybody = true; }
  bool MayAcceptAnybody() const;
  void Click_HostPrivateMatch();
  void Click_JoinPrivateMatch() { Input_EnterPin(pinField->text); }
  void Input_EnterPin(const std::string& pin);

  void OnReceivedPlayerData(const NetworkUserInfo& opponent) override;
  void OnCreatePrivateRoom(const std::string& pin) override;
  void PrepareBot() override;
  void OnNobodyFound() override;
  void OnOpponentQuits() override { rematch.EndByOpponent(); }  // the result page then shows that the opponent has left
  bool BotIsNext() const override;                              // the countdown is about to end: a bot joins next

  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnFrame() override;

protected:
  RematchNegotiation::Lobby KindOfLobby() const override { return RematchNegotiation::Lobby::Internet; }
  // Nothing to do: the result page lets the player choose a stake, then starts the rematch.
  void OnRematchAgreed() override {}
  void FindMatch() override { Click_FindMatch(); }
  void ShowResults() override;
  void HideResults() override;

private:
  void OnMessageReceived(Controller_Network_Message message);
  using Answer = std::function<void()>;
  void OnFriendFound(const NetworkUserInfo& opponent);
  void Set_PrivateState(const Ref<ChallengingAcceptCanvas>& shown, const NetworkUserInfo& opponent,
                        Answer onAccept = {}, Answer onDecline = {});
  void OnChallengeAccept();
  void OnChallengeDecline();
  void EndPrivateMatch();
  void OpenPrivateMatch();
  void ShowWaiting();  // opens the panel on which the host waits for a friend or a league opponent
  void UpdateBotCountdown();
  void StartBotMatch();

  bool searchesAnySkill = false;

  SCENE_COMPONENT(MVC_Multiplayer_Manager_NewLobby, MVC_Multiplayer_Manager_Base)
};
SCENE_ENUM(MVC_Multiplayer_Manager_NewLobby::SkillType, AllSkill, MySkill)
