// What became of a ranked match that broke off: shown in the next lobby, or before the player logs out. Whoever left it
// loses what a defeat costs.
#pragma once
#include "engine/audio/clip.h"
#include "engine/ui/label.h"
#include "game/characters/character_avatar_controller.h"
#include "game/foundation/dialog_manager.h"
#include "game/foundation/instantiable_panel.h"
#include "game/online/mvc_multiplayer_manager_base.h"
#include "game/player_data/player_rank.h"

class PostDisconnectionBehaviour : public InstantiablePanel<PostDisconnectionBehaviour>, public PanelOnSheet {
public:
  using MatchStates = OnlineMatch::MatchStates;

  // Nothing to tell after a match that ended as it should. `read`: the player has seen it, or there was nothing.
  static void Setup(MatchStates state, std::function<void()> read = {});
  // Who left a match and then the game pays too. False: the server doesn't answer.
  static void SettleBeforeLogout(std::function<void(bool heard)> done);

  void InitializeLocalVariables() override;
  void Animate() override;
  Button* BackButton() override { return nullptr; }  // it closes by itself

  void OnFrame() override;

private:
  struct Loss {
    int due = 0, taken = 0;  // nobody falls below 0
    std::string Told() const;
  };
  struct Penalty {
    Loss battlePoints, playerPoints;
    PlayerRank rankNow{};
    bool rankLost = false;
    std::string stake;  // told when there was one
  };
  static Penalty Charge();
  void Open();
  void ShowPenalty(const Penalty& paid);

  MatchStates outcome = MatchStates::MatchState_NA;
  std::function<void()> read;
  bool penalty = false, m_ShowRank = false;
  Ref<Label> m_MatchOutcomeDescription, m_MatchOutcomePenaltyText;
  Ref<Label> TotalPlayerPointsText, DeductedPlayerPointsText, TotalBattlePointsText, DeductedBattlePointsText;
  Ref<CharacterAvatarController> AvatarImage;
  Ref<Image> RankImage;
  Ref<Node> PlayerPointsPanel, BattlePointsPanel;
  Ref<Clip> m_audioClipRed, m_audioClipGreen;

  SCENE_COMPONENT(PostDisconnectionBehaviour, InstantiablePanel<PostDisconnectionBehaviour>)
};
