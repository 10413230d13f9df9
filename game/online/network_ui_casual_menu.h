// The hub's page for ranked matches: the fighter's rank, the stake and the button that starts the search. During the
// search the background pulses, and everything else is hidden.
#pragma once
#include "engine/ui/label.h"
#include "game/online/network_ui_menu.h"

class NetworkUI_CasualMenu : public NetworkUIMenu {
public:
  void FindMatch();
  void AcceptAnybody();  // accepts opponents of any skill, and bots

  void OnEnable() override;
  void OnLateFrame() override;

private:
  void OnShow() override;
  void OnNetworkProcessInteractableChanged(bool enable);
  Routine AnimateFindingMatchText();

  Ref<Node> idle, searching;
  Ref<Node> acceptAnybodyButton;  // shown while `AcceptAnybody` has an effect
  Ref<Node> nobodySimilar;        // a hint above that button if the player wants similar skill only
  Ref<Label> findingMatchText;
  GradientInformation m_FindingMatchGradient;
  Ref<Material> m_GradientMaterial;
  bool m_IsSearchingForOpponent = false;

  SCENE_COMPONENT(NetworkUI_CasualMenu, NetworkUIMenu)
};
