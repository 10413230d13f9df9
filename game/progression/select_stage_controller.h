// The places of the fair, one after the other: what each is called and who is at home there. One of the player's own
// can become the arena of his online matches.
#pragma once
#include "engine/core/component.h"

class Button;
class CharacterAvatarController;
class StageSelectionController;

class SelectStageController : public Component {
public:
  void leftSwipe();  // brings the next one
  void rightSwipe();
  void ConfirmMap();

  void OnStart() override;

private:
  void ShowMiddleStage();

  Ref<StageSelectionController> ring;
  Ref<Button> ConfirmMapButton;
  Ref<Node> chosen;  // on the button while it is the arena already
  Ref<CharacterAvatarController> squid, octopus;

  SCENE_COMPONENT(SelectStageController, Component)
};
