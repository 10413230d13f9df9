// The pause button and its panel. The match stands still by its manager, not by the game's clock, so that everything
// else goes on moving.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class View_Panel_Pause : public Component {
public:
  Ref<Node> Panel_Pause, BG_Fade;
  Ref<Node> MusselCount, PearlCount;  // the first only where mussels are spent
  Ref<Node> button_Pause, button_CharacterSelect, button_TutorialTip;
  Ref<Image> button_Music, button_SoundFX;
  Ref<Label> text_MusselCount, text_MusselTimeTilReplenishment, text_PearlCount;
  Ref<Node> Tip;  // how to fight with this fighter, once somebody asks
  Ref<Label> text_Tip;
  Ref<Picture> sprite_Music_On, sprite_Music_Off, sprite_SoundFX_On, sprite_SoundFX_Off;

  void Button_Pause();
  void Button_Play();
  void Button_Restart();
  void Button_CharacterSelect();
  void Button_PreviousMenu();
  void Button_Music();
  void Button_SoundFX();
  void Button_TutorialTip();

  void OnCreate() override;
  void OnFrame() override;

private:
  void ClosePanel();
  void ShowSwitches();

  SCENE_COMPONENT(View_Panel_Pause, Component)
};
