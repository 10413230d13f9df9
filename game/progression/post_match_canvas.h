// The page of results after a match of two players, on one device or online. `PostMatchCanvas::Show()` opens it over
// the battle; the online lobby has one of its own and calls DoAnimations on it.
#pragma once
#include "game/foundation/dialog_manager.h"
#include "game/progression/post_match_common_panel.h"
#include "game/progression/prizes_panel.h"
#include "game/progression/result_card.h"

class PostMatchCanvas : public Component, public PanelOnSheet {
public:
  static bool IsPublicMatch();  // for ranks or gems

  static PostMatchCanvas* Instance();  // the one in use, or a new hidden one
  static void Show();
  static void Hide();  // and it is gone

  void ShowPointSummary();  // once more, slowly: who skips the steps may have missed them
  void HidePointSummary();
  void DoAnimations();  // the counters as they were before the match, then all steps of its outcome
  // Sparkles over something that grew.
  static void PlayStarAnimation(Node* parent, Vec2 anchoredPosition, float scale,
                                const std::string& effect = "Sparkles");

  Ref<Clip> winAudioClip;

  // Below the page. Online what is left of it is told at once, and then the other player is.
  void Again() { Leave(true); }
  void Home() { Leave(false); }
  Button* BackButton() override;

  void OnEnable() override;
  void OnFrame() override;

private:
  enum class Outcome { Win, Lose, Draw };
  using Part = Sequence (PostMatchCanvas::*)();
  struct Tally {  // of all ranked matches that ended like this one
    Label* counter;
    int total;
    Color color;
  };

  Tally TallyOfOutcome() const;
  MatchResultPanel& PanelOfOutcome() const;

  void FillPage();
  std::vector<Part> PartsOfPage() const;  // one after the other
  void ResetStatsOnUI(bool applyDiffForAnim);
  void SayWhyLost();
  void Leave(bool again);
  Routine Play(std::vector<Part> parts);  // a touch ends the one that runs
  bool BringsSomething(Part part) const;  // a prize or a new rank: who hurries on sees it, too
  Sequence Decided(MatchResultPanel& panel);
  Sequence Undecided();
  Sequence LocalVersus();
  Sequence ShowBothSides();
  Sequence ScoreOfWin();
  Sequence ScoreOfLoss();
  Sequence ScoreOfDraw();
  Sequence GainsOfWin();
  Sequence GainsOfLoss();
  Sequence Tips();
  Sequence Prizes();
  Sequence TimeToRead();
  Sequence Rematch();
  Sequence UpdateWLD();
  Sequence ShowBothPlayers();
  Sequence ClearPage();
  Sequence StepAside(MatchResultPanel& panel);
  Sequence ShowPoints(bool withReward);

  static PrizesPanel::Unlocked GenerateKeys(CharacterNameID charID);  // what this match unlocked for the profile
  static PrizesPanel::Unlocked NewsOfMatch();

  static inline Global<Ref<PostMatchCanvas>> m_Instance;
  Outcome outcome = Outcome::Win;
  bool cleared = false;        // of the match's own results
  std::optional<bool> answer;  // to another match; once a button was touched

  Ref<PostMatchCommonPanel> commonPanel;
  Ref<MatchWinPanel> winPanel;
  Ref<MatchLosePanel> losePanel;
  Ref<MatchDrawPanel> drawPanel;
  Ref<PrizesPanel> prizes;
  Ref<View_PVPGameOverQuote> quoteData;
  Ref<Label> win, lose, draw, playerPoints, battlePoints, whyLost, stakeAmount, howEnded;
  Ref<Button> homeButton, againButton;
  Ref<Node> fightersButton;  // two players here choose anew
  Ref<Node> caption;         // of the score
  Ref<Node> theyAsk;         // the opponent, for another match, while this player still reads
  Ref<Node> stakeLost;
  Ref<Image> stakeCoin;
  Ref<Node> bothSides;  // of two players here
  std::vector<Ref<ResultCard>> cards;
  Ref<Node> pointsButton, pointSheet;
  Ref<Node> publicResults;          // what only online matches change
  Ref<Node> leftLight, rightLight;  // and confetti, for the winner

  SCENE_COMPONENT(PostMatchCanvas, Component)
};
