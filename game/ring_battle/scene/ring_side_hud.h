// What the classic battle shows of a side beside the ordinary display: whether its fighter may shoot, how many bubbles
// it has left, and the special bubbles that whoever plays it can load.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/battle_model/controls/control_base.h"

namespace Model {
class RingSide;
}

class RingSideHud : public Control_Base<RingSideHud> {
public:
  Ref<Node> parts;                                  // all of it: gone once the match is decided
  Ref<Image> iconPlayerActive, iconPlayerInactive;  // the clan's sign; the first one fills while the fighter reloads
  Ref<Node> sign;
  Ref<Image> bubblesLeft, drop;  // the drop: from there on there are enough for the finisher
  Ref<Label> bubblesLeftText;
  Ref<Node> specialBallSelector, specialBallArrow;
  Ref<Image> specialBall;
  Ref<Label> specialBallCounter;

  void OnSpecialBallButtonClick();  // loads the one that is shown
  void OnSpecialBallArrowClick();   // on to the next kind in stock

  void OnEnable() override;
  void OnFrame() override;

private:
  void Dress();
  void ShowSpecials(const Model::RingSide& side);

  const Model::Model_Core* dressedFor = nullptr;

  SCENE_COMPONENT(RingSideHud, Control_Base<RingSideHud>)
};
