// The panel beside the map of the adventure: who is on the way, what was won so far, and what there is to go on with.
// Its arrow slides it out and in.
#pragma once
#include "engine/motion/ease.h"
#include "engine/ui/group.h"
#include "engine/ui/label.h"

class CharacterAvatarController;
class CharacterNameController;

class LevelMenuCharacterPanelController : public Component {
public:
  Ref<Node> m_CharacterInformationPanel, m_BallInformationPanel;
  float m_TargetCharacterInformationPanelPosition = -276, m_TargetBallInformationPanelPosition = -276;  // shut
  Ref<CharacterAvatarController> m_CurrentCharaterAvatar;
  Ref<Label> m_CharacterName;
  Ref<Node> m_Map;  // takes the room while the panel is shut
  Ref<Node> m_ArrowExpandClose;
  Ref<Group> m_StarCountTransparency, m_InkMeterTransparency;
  std::vector<Ref<Group>> boards;  // out of sight while shut: beside a notch there is room to see them
  Ref<Label> m_StarCountText, m_InkMeterText, m_MusselCountText, m_MusselTimerText;
  Ref<Label> m_StunnerBallText, m_CannonBallText, m_EraserBallText;
  float m_AnimationLength = 0.5f;
  Ease m_AnimationEaseType = Ease::OutQuart;

  void CalculatePanelVariables();
  void UpdatePowerBallCount();
  void ToggleCharacterInformationPanelExpand();

  void OnStart() override;
  void OnLateFrame() override;

private:
  void Slide(bool open);

  bool m_IsExpanding = false, m_IsPanelExpanded = false;

  SCENE_COMPONENT(LevelMenuCharacterPanelController, Component)
};
