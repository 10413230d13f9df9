// The internet lobby: looks for public matches, waits for an opponent, and leads from phase to phase. A host whom
// nobody joins meets a computer, which is shown as a player.
#pragma once
#include "game/online/mvc_multiplayer_manager_base.h"

class MVC_Multiplayer_Manager_NewLobby : public MVC_Multiplayer_Manager_Base {
public:
  enum SkillType : int { AllSkill = 0, MySkill = 1 };
  static constexpr float PublicMatchTimeout_UseBot = 15;

  SkillType m_skillType = MySkill;
  Ref<Clip> music;  // before the battle

  void ClickSkillType(int type) { m_skillType = SkillType(type); }
  void Click_FindMatch();

  void OnReceivedPlayerData(const NetworkUserInfo& opponent) override;
  void OnCreatePrivateRoom(const std::string&) override {}
  void PrepareBot() override { waitingForPublicMatch_Timeout = PublicMatchTimeout_UseBot; }

  void OnCreate() override;
  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

protected:
  void ShowState(MVC_Multiplayer_States next) override;

private:
  void OnMessageReceived(Controller_Network_Message message);
  void MeetComputer();
  void BuildBattle();
  Routine RematchAtOnce();

  float waitingForPublicMatch_Timeout = 0;

  SCENE_COMPONENT(MVC_Multiplayer_Manager_NewLobby, MVC_Multiplayer_Manager_Base)
};
SCENE_ENUM(MVC_Multiplayer_Manager_NewLobby::SkillType, AllSkill, MySkill)
