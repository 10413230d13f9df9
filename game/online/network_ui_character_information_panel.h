// The player's card in the online hub. Scenes may leave out any of its labels and pictures. It updates when the
// player's record changes. AvatarAndTitleUpdater on the same node shows avatar and title.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "game/player_data/stored.h"

class Image;
class Label;
class NameText;
class RankBar;

class NetworkUICharacterInformationPanel : public Component {
public:
  static void UpdateVisualFields();  // updates the visible card
  static void UpdatePP(int points);

  void Setup();

  void OnEnable() override;

private:
  static inline Global<Ref<NetworkUICharacterInformationPanel>> m_Instance;

  void OnUserDataChanged(const std::string& key, const DataStructs::PlainValue& value) { Setup(); }
  void ShowRecord(float share);

  Ref<NameText> m_UserID;
  Ref<Label> m_PlayerPoints, m_FighterName;
  Ref<Label> m_Wins, m_Loses, m_Draws;
  Ref<Image> m_Flag, m_Rank;
  Ref<RankBar> m_BattlePoints;  // points and rank of the last match's fighter

  SCENE_COMPONENT(NetworkUICharacterInformationPanel, Component)
};
