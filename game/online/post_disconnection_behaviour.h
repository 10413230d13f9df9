// Shows how a broken-off ranked match ended: in the next lobby, or before the player logs out. A player who left it
// pays the penalty.
#pragma once
#include "engine/audio/clip.h"
#include "engine/ui/label.h"
#include "game/characters/character_avatar_controller.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/instantiable_panel.h"
#include "game/online/match_penalty.h"
#include "game/online/mvc_multiplayer_manager_base.h"

class PostDisconnectionBehaviour : public InstantiablePanel<PostDisconnectionBehaviour>, public DialogCanvasPanel {
public:
  using MatchStates = OnlineMatch::MatchStates;

  // Nothing to tell after a match that ended as it should. `read`: the player has seen it, or there was nothing.
  static void Setup(MatchStates state, EndReason reason = EndReason::Unknown, std::function<void()> read = {});
  // Who left a match and then the game pays too. False: the server doesn't answer.
  static void SettleBeforeLogout(std::function<void(bool heard)> done);

  void InitializeLocalVariables() override;
  void Animate() override;
  Button* BackButton() override { return nullptr; }  // it closes by itself

  void OnFrame() override;

private:
  void Open();
  void ShowPenalty(const MatchPenalty& paid);

  std::string description, gemsWon;
  std::optional<MatchPenalty> penalty;  // which this player has paid
  std::function<void()> read;
  bool m_ShowRank = false;
  Ref<Label> m_MatchOutcomeDescription, m_MatchOutcomePenaltyText;
  Ref<Label> TotalPlayerPointsText, DeductedPlayerPointsText, TotalBattlePointsText, DeductedBattlePointsText;
  Ref<CharacterAvatarController> AvatarImage;
  Ref<Image> RankImage;
  Ref<Node> PlayerPointsPanel, BattlePointsPanel;
  Ref<Clip> m_audioClipRed, m_audioClipGreen;

  SCENE_COMPONENT(PostDisconnectionBehaviour, InstantiablePanel<PostDisconnectionBehaviour>)
};
