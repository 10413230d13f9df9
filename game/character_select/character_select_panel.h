// Where one player picks a fighter: pages of faces, and the chosen one moving large beside them. It keeps the choice to
// itself and tells its listeners, who write it into the match. `Characters/SelectPanel` has all faces.
#pragma once
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/foundation/character_name_id.h"

class CharAnimationController;
class CharacterAvatarLockIcon;
class CharacterSelectButtonController;
class CharacterSelectPage;
class ChainBounce;

class CharacterSelectPanel : public Component {
public:
  // Faces, pages, the confirm button and the clock all go by this.
  enum class Phase { Entering, Choosing, Locked };

  CharacterNameID selection = CharacterNameID::UNKNOWN;
  Ref<CharacterSelectPage> currentPage;
  std::vector<Ref<CharacterSelectPage>> pageList;
  Ref<Node> grid;                 // holds the pages; fits the screen's shape
  std::vector<Ref<Node>> beside;  // stand in the middle of the room on its left, and fit in there
  Ref<Image> clanSymbol, glow;
  Ref<CharAnimationController> animController;
  Ref<Node> buyButtonRoot, signs;  // a way to unlock the fighter takes the place of its signs
  Ref<Button> confirmButton;
  bool enableExPurchase = false;                           // locked ones can be looked at
  CharacterNameID standsFirst = CharacterNameID::UNKNOWN;  // as the panel comes in
  bool fightsOn = false;                                   // and is ready

  Event<CharacterNameID> OnCharacterChanged;
  Event<> OnEntryDone, OnPageChangeDone;

  void SetSelect(CharacterSelectButtonController& button);  // while it is choosing
  void SelectDefaultCharacter();
  void SelectOwned();  // the nearest face that may fight, if the chosen one may not
  void NextPage();
  Sequence PlaySwitchPageAnimation(CharacterSelectPage& next);
  void Refresh();
  bool interactable() const { return phase == Phase::Choosing; }
  void SetInteractable(bool on);  // false: the choice holds
  int currentPageId() const;      // -1: none
  void SetGlow(bool enable, Vec2 position);

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

private:
  void ScaleByScreen();
  void OpenPageOf(CharacterNameID fighter);
  void Enter();
  void EntryDone();
  void Choose(CharacterSelectButtonController& button);
  Routine PickRandomCharacter();
  void OnConfirmButtonClick();
  void LoadCharacterAnimation(CharacterNameID character);
  void SetClanSymbol(CharacterNameID character);

  Phase phase = Phase::Entering;
  Ref<Node> currBuyButton;
  Vec2 gridHome, originAnimControllerScale;
  float aspect = 0;  // of the screen that it was laid out for
  Sequence entering, switching;

  SCENE_COMPONENT(CharacterSelectPanel, Component)
};

// What follows the choice: confirm buttons, names, decorations.
class CharacterSelectListener : public Component {
public:
  Ref<CharacterSelectPanel> panel;  // none: somebody else tells it

  virtual void OnSelectionChanged(CharacterNameID character) {}
  virtual void OnPanelEnterDone() {}

  void OnEnable() override;

  SCENE_COMPONENT(CharacterSelectListener, Component)
};

// The sign of its clan, in ink; the shark has one of its own.
Picture* ClanSymbolOf(CharacterNameID character);

// Lays the fighter's round face over a button, and a padlock of that size while it isn't the player's.
CharacterAvatarLockIcon* PutFace(Node* button, CharacterNameID character, const Template& avatar, bool facesLeft,
                                 float lockSize);

class CharacterSelectPage : public Component {
public:
  CharacterNameID initSelection = CharacterNameID::TAKO_HERO;
  bool enableExPurchase = false;
  std::vector<Ref<ChainBounce>> chainBounceList;  // what pops up one after another
  std::vector<Ref<CharacterSelectButtonController>> buttonList;

  Sequence PlayPageAnimation(float from, float to, float duration, float delay);  // nothing can be pressed meanwhile
  void SetInteractable(bool on);
  void EnableButtonInteractable() { SetInteractable(true); }
  void Refresh();
  CharacterSelectButtonController* GetDefaultButtonController() const;  // null when the page lacks that face

  void OnCreate() override;
  void OnEnable() override;

private:
  Sequence animSeq;

  SCENE_COMPONENT(CharacterSelectPage, Component)
};

class CharacterSelectButtonController : public Component {  // one face
public:
  CharacterNameID charNameID = CharacterNameID::UNKNOWN;  // shows nothing
  Ref<Template> avatarTemplate;
  Ref<CharacterAvatarLockIcon> lockIconScript;
  Ref<CharacterSelectPanel> parentPanel;

  void SetButtonInteractable(bool enable, bool enableExPurchase);  // as far as the panel is choosing
  void SelectCharacter() { parentPanel->SetSelect(*this); }
  void Refresh();

  void OnEnable() override { Refresh(); }

private:
  SCENE_COMPONENT(CharacterSelectButtonController, Component)
};
