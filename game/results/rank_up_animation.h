// Shows a change of rank on the result page: the old badge shakes, then the new one replaces it. A promotion is shown
// large on a darkened screen, before the badge flies to its card. The first promotion to a rank pays shells.
#pragma once
#include "engine/audio/clip.h"
#include "engine/graphics/effects/particles.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/player_data/player_rank.h"

class NewRankOverlay : public Component {  // covers the page with the badge of a new rank
public:
  void Open(PlayerRank before);
  Sequence LandBadge(PlayerRank after, const Node* card);  // shows the badge and name, then the badge flies to `card`

  Ref<Image> badge;

private:
  Ref<Label> name;
  Ref<Particles> confetti;

  SCENE_COMPONENT(NewRankOverlay, Component)
};

class RankUpAnimation : public Component {
public:
  Sequence CreateRankChangeAnimation(std::function<void()> onSeen = {});  // empty when the rank is unchanged

  void OnEnable() override;
  void OnDisable() override;

private:
  void ShowArrows(bool up);
  Sequence Promote(PlayerRank before, PlayerRank after, std::function<void()> onSeen);
  Sequence Demote(PlayerRank after, std::function<void()> onSeen);

  Ref<Image> rankImg;
  Ref<Template> overlayTemplate;
  Ref<NewRankOverlay> overlay;
  std::vector<Ref<Node>> rankUpObjectList, rankDownObjectList;  // arrows for a promotion or demotion
  Ref<Clip> rankUpSFX, rankDownSFX;
  Sequence anim;

  SCENE_COMPONENT(RankUpAnimation, Component)
};

class RankUpRewardAnimation : public Component {
public:
  Sequence PlayRankRewardAnim();

  void OnCreate() override;

private:
  Ref<Node> countPanel, shellPanel;
  Ref<Label> countTxt;

  SCENE_COMPONENT(RankUpRewardAnimation, Component)
};
