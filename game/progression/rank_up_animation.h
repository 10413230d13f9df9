// A new rank on the page of results: the old badge trembles, the new one lands on it, and a first promotion pays
// shells.
#pragma once
#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class RankUpAnimation : public Component {
public:
  Sequence CreateRankChangeAnimation(std::function<void()> landed = {});  // nothing while the rank stays

  void OnEnable() override;
  void OnDisable() override;

private:
  void ShowArrows(bool up);

  Ref<Image> rankImg;
  std::vector<Ref<Node>> rankUpObjectList, rankDownObjectList;  // move along with the change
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
