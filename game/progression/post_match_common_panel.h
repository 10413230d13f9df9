// What the pages of all outcomes share: heading, score, gains, and the buttons that lead on. Every Show operation gives
// a step for PostMatchCanvas to line up.
#pragma once
#include "game/online/rank_bar.h"
#include "game/progression/match_result_panels.h"
#include "game/progression/points_granter.h"
#include "game/progression/rank_up_animation.h"
#include "game/progression/rematch_progress_bar.h"
#include "game/progression/user_info_panel.h"

class BattleEnhancerIndicator;
class PostMatchRematchPanel;

class PostMatchCommonPanel : public Component {
public:
  void Setup(const std::string& title, const std::string& score);
  Sequence ShowMiddleStrip(bool showUp, bool empty = false);  // an empty one is seen when the score comes
  Sequence ShowHeading(bool in);
  // Online, for one side or, with NA, both
  Sequence ShowUserPanel(bool in, PlayerType side);
  Sequence ShowFlag(bool in, PlayerType side);  // the ranks
  Sequence ShowUserBattleEnhancer(bool in, PlayerType side);

  Sequence OpenOnBoard(Node* part, float height);
  Sequence ShowScore(bool displayMainPlayerScore);
  Sequence ShowBonus(const std::string& bonus);
  Sequence HideBonus();
  Sequence ShowFinalScore(bool displayMainPlayerScore);  // counts the bonus in
  Sequence PlayHighScoreAnimation();
  Sequence ShowRankBar();  // in place of the results so far
  Sequence ShowBP(bool in);
  Sequence ShowPP(bool in);
  Sequence HideGains();  // these and the way to the next rank
  Sequence RankChangeAnimation(std::function<void()> landed);
  Sequence RankRewardAnimation();
  static bool CheckForRankChange();
  Sequence ShowRematchPanel(bool show);  // where gems are played for, the lobby comes at once
  void AnswerRematch(bool yes);
  Sequence ShowWaysOn(bool in);
  Sequence ShowRemachButtonGroup(bool in);  // local: again, or back

  void BackButtonAction();
  void GotoCharacterSelect();
  void GotoLobby();
  void LocalVSBackButton();
  void LocalVSRematchButton();

  void OnEnable() override;

private:
  void OnSceneBegins(const std::string& scene);

  Ref<PostMatchAnimationSettings> m_animationSettings;
  Ref<Label> m_title, m_score, m_bonus, m_bpWin, m_ppWin;
  Ref<MotionPanelsControler> m_heading, m_bottomRightPanel, m_playerUserPanelAnimCtrl, m_opponentUserPanelAinmCtrl,
      m_leftFlag, m_rightFlag;
  Ref<UserInfoPanel> playerInfoPanel;
  Ref<Image> leftRank, rightRank;
  Ref<BattleEnhancerIndicator> playerIndicator, opponentIndicator;
  Ref<PostMatchEnhancerData> enhancerData;
  Ref<Node> record;
  Ref<RankBar> rankBar;
  Ref<RankUpAnimation> rankAnimation;
  Ref<RankUpRewardAnimation> rankRewardAnimation;
  Ref<Image> m_middleStrip;
  Ref<Node> m_scorePanel, newBest, m_bonusPanel, m_bpPanel, m_ppPanel;
  Ref<PostMatchRematchPanel> rematchPanel;
  Ref<PointsGranter> BP_graneter, PP_graneter, Score_graneter;
  Ref<RematchProgressBar> m_rematchProgressBar;
  Ref<Clip> headingSound;

  SCENE_COMPONENT(PostMatchCommonPanel, Component)
};
