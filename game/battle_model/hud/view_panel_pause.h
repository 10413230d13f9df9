// The pause button and its panel. The match stands still by its manager, not by the game's clock, so that everything
// else goes on moving.
#pragma once
#include "engine/core/component.h"
#include "engine/ui/image.h"

class View_Panel_Pause : public Component {
public:
  Ref<Node> Panel_Pause, button_Pause, button_CharacterSelect;
  Ref<Image> button_Music, button_SoundFX;
  Ref<Picture> sprite_Music_On, sprite_Music_Off, sprite_SoundFX_On, sprite_SoundFX_Off;

  void Button_Pause();
  void Button_Play();
  void Button_Restart();
  void Button_CharacterSelect();
  void Button_PreviousMenu();
  void Button_Music();
  void Button_SoundFX();

  void OnCreate() override;
  void OnFrame() override;

private:
  void ShowSwitches();

  SCENE_COMPONENT(View_Panel_Pause, Component)
};
