// The music of the menus: it goes on from screen to screen until one of them destroys it for a battle or a mode with
// music of its own. Each menu may bring one; the first stays, unless the title brings its own.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "engine/core/global.h"

class MainTitleBackMusicHandler : public Component {
public:
  static inline Global<Ref<MainTitleBackMusicHandler>> instance;
  static void Play();  // again, where another music took its place
  static void End();   // the next menu starts afresh

  void OnCreate() override;
  void OnStart() override { SwitchMusic(); }

private:
  void SwitchMusic();

  Ref<Clip> backGroundMusic;
  bool isTitleScreen = false;  // all of it repeats; elsewhere only its middle does

  SCENE_COMPONENT(MainTitleBackMusicHandler, Component)
};
