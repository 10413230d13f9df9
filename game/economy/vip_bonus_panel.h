// Tells a new player of the membership that the game gives as a present: who and what it opens.
#pragma once
#include "engine/audio/clip.h"
#include "game/economy/vip_widgets.h"
#include "game/foundation/dynamic_panel.h"

class VIPBonusPanel : public DynamicUISingleton<VIPBonusPanel> {
public:
  void OnShow() override;

private:
  void ShowFighters(int level);
  void ShowBoards(int level);

  Ref<VIPMedal> medalCtrl;
  Ref<Node> fighters, boards;  // rows of pictures; the last child says how many more there are
  Ref<Template> face, board;
  Ref<Label> descTxt;
  Ref<Clip> giftSFX;

  SCENE_COMPONENT(VIPBonusPanel, DynamicUISingleton<VIPBonusPanel>)
};
