// How to play: pages with a picture and a line each, and the button that opens them.
#pragma once
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"

class InstructionScreen : public PopupCanvas<InstructionScreen> {
public:
  void nextButton();  // after the last page it closes
  void instructionBackButton();
  void PlayLesson();  // the first one again; it leads back here

  void OnEnable() override;

private:
  void Turn(int way);

  int imageCounter = 0;  // of the instruction pictures; the fourth belongs to adventures
  Ref<Image> defaultImage;
  Ref<Label> words;
  Ref<Node> instructionMenuBackButton;

  SCENE_COMPONENT(InstructionScreen, PopupCanvas<InstructionScreen>)
};

class InstructionScreenLoader : public Component {  // on a button
public:
  void OnCreate() override;

  SCENE_COMPONENT(InstructionScreenLoader, Component)
};
