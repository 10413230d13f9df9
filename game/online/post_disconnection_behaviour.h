// What became of a ranked match that broke off: shown in the lobby afterwards. Whoever left it loses what a defeat
// costs.
#pragma once
#include "engine/audio/clip.h"
#include "engine/ui/label.h"
#include "game/foundation/instantiable_panel.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/player_data/player_rank.h"

class PostDisconnectionBehaviour : public InstantiablePanel<PostDisconnectionBehaviour> {
public:
  using MatchStates = MVC_Multiplayer_Manager_Base::MatchStates;

  static void Setup(MatchStates state);                        // nothing to tell after a match that ended as it should
  static void SettleBeforeLogout(std::function<void()> done);  // who left a match and then the game pays too

  void InitializeLocalVariables() override;
  void Animate() override;

private:
  struct Penalty {
    int battlePoints = 0, playerPoints = 0;
    PlayerRank rankNow{};
    bool rankLost = false;
  };
  static Penalty Charge();
  void ShowPenalty(const Penalty& paid);

  MatchStates outcome = MatchStates::MatchState_NA;
  bool penalty = false, m_ShowRank = false;
  Ref<Label> m_MatchOutcomeDescription, m_MatchOutcomePenaltyText;
  Ref<Label> TotalPlayerPointsText, DeductedPlayerPointsText, TotalBattlePointsText, DeductedBattlePointsText;
  Ref<Image> AvatarImage, RankImage;
  Ref<Node> PlayerPointsPanel, BattlePointsPanel;
  Ref<Clip> m_audioClipRed, m_audioClipGreen;

  SCENE_COMPONENT(PostDisconnectionBehaviour, InstantiablePanel<PostDisconnectionBehaviour>)
};
