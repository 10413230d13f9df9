// What stands around the picking of a fighter: who it is, how strong, which super, and the screen's titles. Each comes
// in when the faces are there, and again with each choice.
#pragma once
#include "engine/audio/clip.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "game/battle_model/model/bubble_types.h"
#include "game/character_select/character_select_panel.h"
#include "game/characters/character_name_controller.h"

namespace DataStructs {
class AdventureProgress;
}
class NameText;

class CharacterSelectAvatar : public CharacterSelectListener {  // its large picture, rank and battle points
public:
  Ref<Image> avatar, light, woodBoard, rankingImage;
  Ref<Node> rankingGroup;
  Ref<Label> bpText;

  void OnSelectionChanged(CharacterNameID character) override;  // makes it the player's own
  void OnPanelEnterDone() override;

  void OnEnable() override;

private:
  void HideAvatar();

  CharacterNameID shown = CharacterNameID::UNKNOWN;
  Tween lightTw;

  SCENE_COMPONENT(CharacterSelectAvatar, CharacterSelectListener)
};

class CharacterSelectInfoPanel
    : public CharacterSelectListener {  // name, way of playing, and how far it came in the adventure
public:
  Ref<CharacterNameController> nameController;
  Ref<Image> tagImage;
  Ref<Image> puzzleFill, battleFill, exBattleFill;  // with all three, the choice becomes the player's own
  Ref<Node> progressBars;

  void OnSelectionChanged(CharacterNameID character) override;
  void OnEntryDone();
  void SetupAdventureProgressData(DataStructs::AdventureProgress& progress);

  void OnCreate() override;
  void OnEnable() override;

private:
  Vec2 originPos, originNameScale, originTagScale, originFillScale;

  SCENE_COMPONENT(CharacterSelectInfoPanel, CharacterSelectListener)
};

class CharacterSelectTitleAnim
    : public CharacterSelectListener {  // once confirmed, it says that the other side is awaited
public:
  Ref<Label> titleLine1, titleLine2;
  Ref<Button> confirmButton;

  void OnPanelEnterDone() override;
  void OnConfirmClicked();

  void OnCreate() override;
  void OnEnable() override;

private:
  void ShowTitles();

  Vec2 originScale1, originScale2;

  SCENE_COMPONENT(CharacterSelectTitleAnim, CharacterSelectListener)
};

class CharacterSelectUserInfoAnim
    : public CharacterSelectListener {  // the player's name is typed in, the shells appear
public:
  Ref<Image> nameBG;
  Ref<NameText> nameTxt;
  Ref<Label> shellTxt;
  Ref<Group> shell;

  void OnPanelEnterDone() override;

  void OnEnable() override;
  void OnDisable() override;

private:
  Color originNameBGColor;
  std::string name;

  SCENE_COMPONENT(CharacterSelectUserInfoAnim, CharacterSelectListener)
};

class CharacterSelectGameDruation
    : public CharacterSelectListener {  // how long the match will be, as the host of it says
public:
  Ref<Group> canvasGroup, BattleEnhancercanvasGroup, BattleEnhancerButton, middleSuperCanvas;
  Ref<Label> durationText;

  void OnTextChanged();
  void OnPanelEnterDone() override;

  void OnEnable() override;
  void OnFrame() override;

private:
  int lastGameDuration = -999;

  SCENE_COMPONENT(CharacterSelectGameDruation, CharacterSelectListener)
};

class MiddleSuperCanvas : public CharacterSelectListener {  // the bubble of its super; a name plate may tell it, too
public:
  Ref<Image> m_typeImage;
  Ref<Label> m_level;

  void Setup(Model::BubbleTypes superType, int level);
  void OnSelectionChanged(CharacterNameID character) override;

  void OnCreate() override { originScale = node->scale; }
  void OnEnable() override;
  void OnDisable() override;

private:
  Vec2 originScale;
  Tween tw;

  SCENE_COMPONENT(MiddleSuperCanvas, CharacterSelectListener)
};

class CharacterSelectNetworkPVPController : public Component {  // music, and no touches until the screen stands
public:
  Ref<Clip> bgm;
  Ref<Group> eventSystemObj;

  void EnableEventSystem() { eventSystemObj->interactable = true; }

  void OnEnable() override;

  SCENE_COMPONENT(CharacterSelectNetworkPVPController, Component)
};

class ClanStand : public CharacterSelectListener {  // what the fighter stands on, and the clan's sign behind
public:
  Ref<Image> sign, ribbon;

  void OnSelectionChanged(CharacterNameID character) override;

  SCENE_COMPONENT(ClanStand, CharacterSelectListener)
};
