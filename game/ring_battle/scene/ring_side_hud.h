// What the classic battle shows of a side beside the ordinary display: whether its fighter may shoot, and how many
// bubbles it has left.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"

class RingSideHud : public Control_Base<RingSideHud> {
public:
  Ref<Node> parts;                                  // all of it: gone once the match is decided
  Ref<Image> iconPlayerActive, iconPlayerInactive;  // the clan's sign; the first one fills while the fighter reloads
  Ref<Node> sign;
  Ref<Image> bubblesLeft, drop;  // the drop: from there on there are enough for the finisher
  Ref<Label> bubblesLeftText;

  void OnEnable() override;
  void OnFrame() override;

private:
  void Dress();

  const Model::Model_Core* dressedFor = nullptr;

  SCENE_COMPONENT(RingSideHud, Control_Base<RingSideHud>)
};
