// The player's profile over any menu: who they are, what they wear, what they reached.
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"
#include "game/player_data/stored.h"
#include "game/widgets/character_select_scroll_view.h"

class PlayerProfileCanvas : public PopupCanvas<PlayerProfileCanvas> {
  SCENE_COMPONENT(PlayerProfileCanvas, PopupCanvas<PlayerProfileCanvas>)
};

class PlayerProfileCanvasLoader : public Component {  // on a button
public:
  void OnEnable() override { Listen(node->Get<Button>()->click, &PlayerProfileCanvasLoader::Show); }

private:
  void Show() { PlayerProfileCanvas::Show(); }

  SCENE_COMPONENT(PlayerProfileCanvasLoader, Component)
};

class PlayerProfileGeneralCanvas : public Component {  // the summary; follows each change of the records
public:
  void OnEnable() override;

private:
  void OnUserDataChanged(const std::string& key, const DataStructs::PlainValue& value) { Fill(); }
  void Fill();

  Ref<Label> m_userName, m_wins, m_loose, m_draw, m_PPCount, m_currentStreak, m_highScore, m_BestBattlePoints,
      m_BPToNextRank, m_BPToNextRankText;
  Ref<Image> m_flag, m_rank, m_bestCharacter;

  SCENE_COMPONENT(PlayerProfileGeneralCanvas, Component)
};

class PosedFighter;

class RecordPlace : public Component {  // where a sheet shows one value
public:
  std::string key;  // of its words

  SCENE_COMPONENT(RecordPlace, Component)
};

class UserDataScrollView : public Component {  // values of the records, a row each, or on a sheet with a place for each
public:
  void OnEnable() override;
  void OnStart() override;  // with whoever fought online last

private:
  void InitAdventureModeRecords();
  void InitPlayerRecord();
  void InitCharacterRecords(CharacterNameID cid);
  Node* PlaceFor(const std::string& key) const;
  Node* AddItem(const std::string& key, const std::string& value, bool second = false);
  void AddBest(const std::string& key, int best, const std::string& value, bool second = false);
  void AddItem(const std::string& key, int value, bool second = false) { AddItem(key, std::to_string(value), second); }
  void Clear();

  bool isAdventureMode = false;
  Ref<CharacterSelectScrollView> characterSelection;  // none: the player's own record
  Ref<PosedFighter> fighter;                          // may be missing
  Ref<Node> rows;
  Ref<Template> row;  // none: `rows` is a sheet with a RecordPlace for each value

  SCENE_COMPONENT(UserDataScrollView, Component)
};
