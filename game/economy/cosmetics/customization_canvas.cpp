#include "game/economy/cosmetics/customization_canvas.h"

#include "engine/motion/moves.h"
#include "game/foundation/game_audio.h"

void CustomizationCanvas::PlayShowAnim() {
  node->scale = {1, 1};
  fadeAnim.Kill();
  fadeAnim = Fade(fadeGroup.Get(), 1, 0.3f).From(0.0f);
}

void CustomizationCanvas::PlayHideAnim() {
  fadeAnim.Kill();
  fadeAnim = Fade(fadeGroup.Get(), 0, 0.3f).Done(this, [this] { Destroy(node); });
}

void CustomizationCanvasLoader::LoadCustomizationCanvas() {
  GameAudio::PlayButtonSound();
  CustomizationCanvas::Show();
}

void CustomizationButtonGroupCtrl::FadeToGroup(const Ref<Group>& chosen) {
  for (auto& panel : {AvatarPanel, BattleGridPanel, SwitcherPanel, BubblePanel, TitlePanel}) {
    const bool open = panel == chosen;
    if (open) panel->node->SetActive(true);
    panel->blockTouches = open;
    KillTweens(panel->node);
    Fade(panel.Get(), open ? 1 : 0, 0.5f).Done(this, [panel, open] { panel->node->SetActive(open); });
  }
}

SCENE_NAMES(CustomizationCanvas, fadeGroup)
SCENE_NAMES(CustomizationCanvasLoader)
SCENE_NAMES(CustomizationButtonGroupCtrl, AvatarPanel, BattleGridPanel, SwitcherPanel, BubblePanel, TitlePanel,
            OnBtnAvatarClick, OnBtnBattleGridClick, OnBtnSwitcherClick, OnBtnBubbleClick, OnBtnTittleClick)
