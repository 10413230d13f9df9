// Tells the player how an interrupted ranked match ended, in the next lobby or before logging out. If the player left
// the match, also charges the penalty.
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

  // Shows nothing after a match that ended normally. `read` is called when the player has seen the message, or at once
  // if there is none.
  static void Setup(MatchStates state, EndReason reason = EndReason::Unknown, std::function<void()> read = {});
  // Call it before logging out, so that players who have left a match still pay the penalty. `answered` is false if the
  // server doesn't respond.
  static void ShowOutcomeBeforeLogout(std::function<void(bool answered)> done);

  void InitializeLocalVariables() override;
  void Animate() override;
  Button* BackButton() override { return nullptr; }  // closes by itself

  void OnFrame() override;

private:
  void Open();
  void ShowPenalty(const MatchPenalty& paid);

  std::string description, gemsWon;
  std::optional<MatchPenalty> penalty;  // what this player has paid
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
