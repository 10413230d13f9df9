// The player's amplifiers: which ones there are, what the chosen one does, and a button that puts it in force. And the
// clock of the one that runs, and the battle points that they help.
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"
#include "game/player_data/bp_amplifier.h"
#include "game/widgets/motion_panels.h"

class CharacterAvatarController;

class BPAmplifierCanvas : public DynamicUISingleton<BPAmplifierCanvas> {
public:
  void OnShow() override { FillItemsGrid(); }
  void OnActivate();
  void OnStockUp();

private:
  void FillItemsGrid();
  Node* AddCell(const BPAmplifierItem* item);  // null: room for one more
  void Select(const BPAmplifierItem& item, Node* cell);

  Ref<Node> grid, preview, stockEmpty;
  Ref<Template> cell;
  Ref<Image> selectedImage;
  Ref<Label> selectedName, selectedDescription;
  BPAmplifierItem activeItem;

  SCENE_COMPONENT(BPAmplifierCanvas, DynamicUISingleton<BPAmplifierCanvas>)
};

class BPAmplifierLoader : public Component {  // on a button
public:
  void OnCreate() override;

private:
  SCENE_COMPONENT(BPAmplifierLoader, Component)
};

class BPTimerIndicator : public Component {
public:
  static std::string getRemainingTime();  // "2:05:09"; empty when it is over

  void OnFrame() override;

private:
  void ShowIn(bool in);

  bool ofLastMatch = false;         // the one that it has used up
  Ref<MotionPanel> m_motionPanel;   // in sight while one runs
  Ref<Group> m_BPTimerObj;          // the same, faded
  Ref<Button> m_BPAmplifierButton;  // there while none does; may be missing
  Ref<Image> m_icon;
  Ref<Label> m_timeText, m_precentageText;
  bool isIn = false;

  SCENE_COMPONENT(BPTimerIndicator, Component)
};

class BPIndicater : public Component {  // the player's fighter, and its battle points
public:
  void OnEnable() override;

private:
  Ref<Label> BP_count;
  Ref<CharacterAvatarController> avatarController;

  SCENE_COMPONENT(BPIndicater, Component)
};
