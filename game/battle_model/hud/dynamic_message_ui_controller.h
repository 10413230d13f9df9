// What a side just did or suffered, in large words: how many bubbles a shot popped and by which link, and below that
// techniques, stuns and supers. The newest message takes the place of the one before.
#pragma once
#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/group.h"
#include "engine/ui/label.h"
#include "game/battle_model/model/model_events.h"

class DynamicMessageUIController : public Component {
public:
  bool m_LeftPlayer = true;
  Ref<Group> mainPanel, techniquePanel;
  Ref<Label> HitCountText, HitCountComboNameText, ReactionText, TechniqueText;
  float TimeToFadeOut = 3.5f;

  void OnEnable() override;
  void OnDisable() override;

  static const char* DetermineReactionName(int hitCount);  // "" below three

private:
  void OnComboPop(Model::PlayerMessage message);
  void OnStunBreak(Model::Player id, float, Model::BubbleTypes, Model::BubbleTypes);
  void OnStunned(Model::Player id, float, bool);
  void OnRevengeSuper(Model::Player id, Model::BubbleTypes type, Model::RevengeSuperEventState state);
  void OnBattleEnhancer(float, Model::Player id, Model::BattleEnhancerType, Model::BattleEnhancerState state, int);
  void OnGameResult(Model::GameResult, bool afterFinished);

  bool IsMine(Model::Player id) const;
  bool HiddenFromOpponent(Model::Player id) const;  // online, nobody is told what the other one is up to
  void ShowTechnique(Model::Player id, Model::Techniques technique, const std::string& customInfo = "");
  void Present(Group& panel, Tween& running);

  Tween mainTween, techniqueTween;

  SCENE_COMPONENT(DynamicMessageUIController, Component)
};
