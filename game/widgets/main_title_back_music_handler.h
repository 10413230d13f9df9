// The music of the menus. It continues from screen to screen, until a screen with other music opens or a battle begins.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "engine/core/global.h"

class MainTitleBackMusicHandler : public Component {
public:
  static inline Global<Ref<MainTitleBackMusicHandler>> instance;
  static void Play();  // plays the menus' music again after other music
  static void End();   // stops the menus' music, for screens that play their own

  void OnCreate() override;
  void OnStart() override { SwitchMusic(); }

private:
  void SwitchMusic();

  Ref<Clip> backGroundMusic;
  bool isTitleScreen = false;  // true: loops the whole track; other menus loop only its middle

  SCENE_COMPONENT(MainTitleBackMusicHandler, Component)
};
