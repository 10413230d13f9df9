// What became of a ranked match that broke off: shown in the lobby afterwards. Whoever left it loses what a defeat
// costs.
#pragma once
#include "engine/audio/clip.h"
#include "engine/ui/label.h"
#include "game/foundation/instantiable_panel.h"
#include "game/online/mvc_multiplayer_manager_base.h"

class PostDisconnectionBehaviour : public InstantiablePanel<PostDisconnectionBehaviour> {
public:
  using MatchStates = MVC_Multiplayer_Manager_Base::MatchStates;

  static void Setup(MatchStates state);  // nothing to tell after a match that ended as it should

  void InitializeLocalVariables() override;
  void Animate() override;

private:
  void ApplyPenalty();

  bool penalty = false, m_ShowRank = false;
  Ref<Label> m_MatchOutcomeDescription, m_MatchOutcomePenaltyText;
  Ref<Label> TotalPlayerPointsText, DeductedPlayerPointsText, TotalBattlePointsText, DeductedBattlePointsText;
  Ref<Image> AvatarImage, RankImage;
  Ref<Node> PlayerPointsPanel, BattlePointsPanel;
  Ref<Clip> m_audioClipRed, m_audioClipGreen;

  SCENE_COMPONENT(PostDisconnectionBehaviour, InstantiablePanel<PostDisconnectionBehaviour>)
};
