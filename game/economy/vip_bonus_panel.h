// Tells a new player of the membership that the game gives as a present.
#pragma once
#include "engine/audio/clip.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"

class VIPBonusPanel : public DynamicUISingleton<VIPBonusPanel> {
public:
  void OnShow() override;

private:
  Ref<Image> medal;
  Ref<Label> title, items, descTxt;
  Ref<Clip> giftSFX;

  SCENE_COMPONENT(VIPBonusPanel, DynamicUISingleton<VIPBonusPanel>)
};
