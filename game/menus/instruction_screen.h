// How to play, page by page, and the buttons that open such pages.
#pragma once
#include "game/foundation/dynamic_panel.h"

class InstructionScreen : public PopupCanvas<InstructionScreen> {
public:
  // They lead back here.
  void PlayLesson();  // the first one again
  void PlayAimingLesson();
  void PlayBattleLesson();
  void PlayLongLesson();

  void OnEnable() override;

private:
  std::vector<Ref<Node>> lessonButtons;  // not while a battle waits

  SCENE_COMPONENT(InstructionScreen, PopupCanvas<InstructionScreen>)
};

class InstructionScreenLoader : public Component {  // on a button
public:
  bool aboutFighters = false;  // only how they differ

  void OnCreate() override;

  SCENE_COMPONENT(InstructionScreenLoader, Component)
};
