// Before the lesson: on which side of the screen the player likes to play.
#pragma once
#include "engine/core/component.h"

class SideChoice : public Component {
public:
  Ref<Node> question;

  void Choose(int side);  // 1 left, -1 right
  void Skip();            // the whole lesson

  void OnStart() override;

  SCENE_COMPONENT(SideChoice, Component)
};
