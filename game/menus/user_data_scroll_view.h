// Values of the player's records on a sheet, which has an item for each. RecordSheet, AdventureSheet and FighterSheet
// are such sheets.
#pragma once
#include "engine/core/write_number.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/character_name_id.h"

class CharacterSelectScrollView;
class PosedFighter;

class UserDataScrollViewItem : public Component {
public:
  std::string key;            // of its words
  bool onceItCounts = false;  // left out until then, and its group while it has no row

  void Setup(const std::string& value, bool counts = true);
  void SetupImage(Picture* picture);
  void StampNewBest(int best);  // once, when it was beaten since the player last looked

private:
  Ref<Label> titleText, valueText;  // the first may be missing
  Ref<Image> valueImage;
  Ref<Node> newBest;

  SCENE_COMPONENT(UserDataScrollViewItem, Component)
};

class UserDataScrollView : public Component {
public:
  void OnEnable() override;
  void OnStart() override;  // with whoever fought online last

private:
  void InitAdventureModeRecords();
  void InitPlayerRecord();
  void InitCharacterRecords(CharacterNameID cid);
  void ShowWhetherAny();  // rows that count
  UserDataScrollViewItem& ItemOf(const std::string& key) const;
  void AddItem(const std::string& key, const std::string& value) { ItemOf(key).Setup(value); }
  void AddItem(const std::string& key, int value) { ItemOf(key).Setup(WithCommas(value), value != 0); }
  void AddBest(const std::string& key, int best, const std::string& value);

  bool isAdventureMode = false;
  Ref<CharacterSelectScrollView> characterSelection;  // none: the player's own record
  Ref<PosedFighter> fighter;                          // may be missing
  Ref<Node> items, nothingYet;

  SCENE_COMPONENT(UserDataScrollView, Component)
};
