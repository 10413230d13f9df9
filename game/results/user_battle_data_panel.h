// Shells and results so far, below the points of an online match. What the match changed grows or is written anew.
#pragma once
#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "game/battle_model/model/game_result.h"

class WinStarAnimation3D;

class UserBattleDataPanel : public Component {
public:
  void SetData(int shell, int win, int lose, int draw);
  void PlayDataUpdateAnimation(Model::GameResult gameResult);  // the record has changed already

private:
  void RaiseWins(Sequence& update, int wins);

  Ref<Label> shellCountText, winCountText, loseCountText, drawCountText;
  Ref<Node> winTextRoot;
  Ref<WinStarAnimation3D> winStarParticle;
  Ref<Clip> starSound;

  SCENE_COMPONENT(UserBattleDataPanel, Component)
};
