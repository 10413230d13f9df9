// Tells new players what their free VIP membership includes.
#pragma once
#include "engine/audio/clip.h"
#include "game/economy/vip/vip_widgets.h"
#include "game/foundation/dynamic_panel.h"

class VIPBonusPanel : public DynamicUISingleton<VIPBonusPanel> {
public:
  void OnShow() override;

private:
  Ref<VIPMedal> medalCtrl;
  Ref<VIPItemGroup> items;
  Ref<Label> descTxt;
  Ref<Clip> giftSFX;

  SCENE_COMPONENT(VIPBonusPanel, DynamicUISingleton<VIPBonusPanel>)
};
