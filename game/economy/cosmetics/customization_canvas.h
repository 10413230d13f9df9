// The customization panel, which opens over any screen. It has tabs for profile pictures, boards, switchers, bubbles
// and titles.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "game/foundation/dynamic_panel.h"

class CustomizationCanvas : public DynamicUISingleton<CustomizationCanvas> {
public:
  void PlayShowAnim() override;
  void PlayHideAnim() override;

private:
  Ref<Group> fadeGroup;
  Tween fadeAnim;

  SCENE_COMPONENT(CustomizationCanvas, DynamicUISingleton<CustomizationCanvas>)
};

class CustomizationCanvasLoader : public Component {  // on a button: opens the CustomizationCanvas
public:
  void OnEnable() override { Listen(node->Get<Button>()->click, &CustomizationCanvasLoader::LoadCustomizationCanvas); }

private:
  void LoadCustomizationCanvas();

  SCENE_COMPONENT(CustomizationCanvasLoader, Component)
};

class CustomizationButtonGroupCtrl : public Component {
public:
  void OnBtnAvatarClick(bool on) { Choose(on, AvatarPanel); }  // the tabs call these five functions
  void OnBtnBattleGridClick(bool on) { Choose(on, BattleGridPanel); }
  void OnBtnSwitcherClick(bool on) { Choose(on, SwitcherPanel); }
  void OnBtnBubbleClick(bool on) { Choose(on, BubblePanel); }
  void OnBtnTittleClick(bool on) { Choose(on, TitlePanel); }

  void OnStart() override { FadeToGroup(BattleGridPanel); }

private:
  void Choose(bool on, const Ref<Group>& panel) {
    if (on) FadeToGroup(panel);
  }
  void FadeToGroup(const Ref<Group>& chosen);

  Ref<Group> AvatarPanel, BattleGridPanel, SwitcherPanel, BubblePanel, TitlePanel;

  SCENE_COMPONENT(CustomizationButtonGroupCtrl, Component)
};
