// The page of the online hub that finds a ranked match: how far the player's fighter has come, what the match is played
// for, and the button. While it looks, only that is shown, and the light in the water swells.
#pragma once
#include "engine/ui/label.h"
#include "game/online/network_ui_menu.h"

class NetworkUI_CasualMenu : public NetworkUIMenu {
public:
  void FindMatch();
  void AcceptAnybody();  // a computer will do

  void OnEnable() override;
  void OnLateFrame() override;

private:
  void OnShow() override;
  void OnNetworkProcessInteractableChanged(bool enable);
  Routine AnimateFindingMatchText();

  Ref<Node> idle, searching;
  Ref<Node> hurry;          // a button, there while pressing it brings an opponent
  Ref<Node> nobodySimilar;  // above it, as long as the player wants the same skill
  Ref<Label> findingMatchText;
  GradientInformation m_FindingMatchGradient;
  Ref<Material> m_GradientMaterial;
  bool m_IsSearchingForOpponent = false;

  SCENE_COMPONENT(NetworkUI_CasualMenu, NetworkUIMenu)
};
