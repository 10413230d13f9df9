// The player's card in the online hub, with as much on it as its scene gives places for. It follows each change of the
// records; picture and title are those of AvatarAndTitleUpdater beside it.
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
  static void UpdateVisualFields();  // of the card shown last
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
  Ref<RankBar> m_BattlePoints;  // of the fighter of the last match

  SCENE_COMPONENT(NetworkUICharacterInformationPanel, Component)
};
