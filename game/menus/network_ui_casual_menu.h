// The first screen of the internet lobby: how far the player's fighter has come, what the match is played for, and the
// button that finds one. While it looks, only that is shown.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/menus/posed_fighter.h"

class NetworkUI_CasualMenu : public Component {
public:
  void FindMatch();
  void SwitchSkill();  // opponents of the same skill, or any

  void OnEnable() override;

private:
  void ShowRank();
  void ShowSkill();
  void OnNetworkProcessInteractableChanged(bool enable);
  Routine AnimateFindingMatchText();

  Ref<Button> FindMatchButton;
  Ref<Node> idle, searching;
  Ref<Image> rank, rankFill;
  Ref<PosedFighter> fighter;
  Ref<Label> points, toNextRank, skill, findingMatchText;

  SCENE_COMPONENT(NetworkUI_CasualMenu, Component)
};
