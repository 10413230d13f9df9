// What depends on the outcome of a match between two: how the fighters stand, who says something, and after a defeat a
// tip for the player's way of playing. The steps are sequences for the page of results to line up. All outcomes share
// the same two fighters, so whichever panel is at hand tells them what has happened since.
#pragma once
#include "engine/audio/clip.h"
#include "game/battle_model/model/battle_enhancer.h"
#include "game/battle_model/model/game_result.h"
#include "game/characters/animation_data.h"
#include "game/characters/result_fighter.h"
#include "game/results/view_pvp_game_over_quote.h"
#include "game/widgets/loading_panel_type.h"
#include "game/widgets/motion_panels.h"

class PostMatchAnimationSettings : public Component {  // how long the steps take
public:
  AnimeEaseData dropDownAnim, blackBGAnim, playerAvatarAnim, winnerTextAnim, quoteTextAnim, scoreTextAnim,
      dataPanelAnim, delayBeforeButtonAppears, buttonGroupAnim;

  SCENE_COMPONENT(PostMatchAnimationSettings, Component)
};

class PostMatchEnhancerData : public Component {  // the enhancers that were used in the match
public:
  Model::BattleEnhancerType PlayerType{}, OpponentType{};
  int PlayerLevel = 0, OpponentLevel = 0;

  void OnEnable() override;

  SCENE_COMPONENT(PostMatchEnhancerData, Component)
};

class MatchResultPanel : public Component {
public:
  Sequence ShowCharacters(bool showIn);  // out, they step aside and look on
  void React(bool glad);                 // to news of the player; the other one feels the opposite
  virtual Sequence ShowDialog(const QuoteData& quote) = 0;
  virtual Sequence HideDialog() = 0;
  void OpponentLeaves() { m_rightCharacter->Leave(); }

protected:
  virtual bool IsDraw2KoSame() const { return false; }
  Sequence Say(Node* bubble, Vec2 size, Label* text, const QuoteData& quote);

  Ref<PostMatchAnimationSettings> m_animationSettings;
  Ref<MotionPanelsControler> m_leftCharacterAnim, m_rightCharacterAnim;
  Ref<ResultFighter> m_leftCharacter, m_rightCharacter;
  Ref<Clip> enterSound, saySound;

  SCENE_COMPONENT(MatchResultPanel, Component)
};

class MatchWinPanel : public MatchResultPanel {
public:
  Sequence ShowDialog(const QuoteData& quote) override;
  Sequence HideDialog() override;

private:
  Ref<Image> m_dialog;
  Ref<Label> m_dialogText;

  SCENE_COMPONENT(MatchWinPanel, MatchResultPanel)
};

class MatchLosePanel : public MatchResultPanel {
public:
  Sequence ShowDialog(const QuoteData& quote) override;
  Sequence HideDialog() override;
  Sequence ShowTips();
  Sequence HideTips();
  void SetLoseTips(CharacterNameID character, const std::string& tips);

  std::vector<LoadingPanelTypeData> typeDataList;  // the tip cards

private:
  void FillTips();

  Ref<Image> m_dialog, m_tag;
  Ref<Label> m_dialogText, m_tips;
  Ref<Node> m_neverGiveUpText, bottomText;  // the last says that there are enhancers
  Ref<MotionPanelsControler> m_hereAreTipsText, m_tipsPanel;
  Ref<PostMatchEnhancerData> enhancerData;

  SCENE_COMPONENT(MatchLosePanel, MatchResultPanel)
};

class MatchDrawPanel : public MatchResultPanel {
public:
  Sequence ShowDialog(const QuoteData& quote) override;
  Sequence HideDialog() override;
  void Reset();

protected:
  bool IsDraw2KoSame() const override { return true; }

private:
  Ref<Label> m_messageBox;

  SCENE_COMPONENT(MatchDrawPanel, MatchResultPanel)
};
