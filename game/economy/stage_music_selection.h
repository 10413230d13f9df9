// Where, and to which music, the player would fight online: a pop-up with both, and the button that opens it.
#pragma once
#include "game/economy/stage_item.h"
#include "game/foundation/dynamic_panel.h"

class MusicSelectionController;

class SingleStageSelectionMenu : public Component {  // one stage at a time, of those that the player owns
public:
  void SelectLeft() { Step(-1); }
  void SelectRight() { Step(1); }
  void Apply();

  void OnEnable() override;

private:
  void Step(int way);

  Ref<StageItem> m_StageItem;
  Ref<Image> m_FlashingImage;  // white, over the picture
  Sequence m_FlashSequence;
  int stage = 0;

  SCENE_COMPONENT(SingleStageSelectionMenu, Component)
};

class StageMusicSelectionCanvas : public PopupCanvas<StageMusicSelectionCanvas> {
public:
  void OnApplyChanges();
  void OnClose();  // and what was chosen before holds
  void OnShop();

  void OnEnable() override;

private:
  void RestoreMusic();

  Ref<SingleStageSelectionMenu> stageSelection;
  Ref<MusicSelectionController> musicSelection;
  Ref<Button> shopButton;  // not in the shop itself

  SCENE_COMPONENT(StageMusicSelectionCanvas, PopupCanvas<StageMusicSelectionCanvas>)
};

class StageMusicSelectionCanvasLoader : public Component {
public:
  void OnEnable() override { Listen(node->Get<Button>()->click, &StageMusicSelectionCanvasLoader::Show); }

private:
  void Show() { StageMusicSelectionCanvas::Show(); }

  SCENE_COMPONENT(StageMusicSelectionCanvasLoader, Component)
};
