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

// The fighter's large picture, rank and battle points.
class CharacterSelectAvatar : public CharacterSelectListener {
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

// The fighter's name and way of playing, and how far it came in the adventure.
class CharacterSelectInfoPanel : public CharacterSelectListener {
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

// The screen's titles. Once the choice holds they say that the other side is awaited.
class CharacterSelectTitleAnim : public CharacterSelectListener {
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

// The player's name, which is typed in, and shells.
class CharacterSelectUserInfoAnim : public CharacterSelectListener {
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

// How long the match will be, as the host of it says.
class CharacterSelectGameDruation : public CharacterSelectListener {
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

// The bubble of the fighter's super. It hears of the choice from the panel, or from a name plate.
class MiddleSuperCanvas : public CharacterSelectListener {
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

// Music, and no touches until the screen stands.
class CharacterSelectNetworkPVPController : public Component {
public:
  Ref<Clip> bgm;
  Ref<Group> eventSystemObj;

  void EnableEventSystem() { eventSystemObj->interactable = true; }

  void OnEnable() override;

  SCENE_COMPONENT(CharacterSelectNetworkPVPController, Component)
};

// What the fighter stands on, and the clan's sign behind.
class ClanStand : public CharacterSelectListener {
public:
  Ref<Image> sign, ribbon;

  void OnSelectionChanged(CharacterNameID character) override;

  SCENE_COMPONENT(ClanStand, CharacterSelectListener)
};
