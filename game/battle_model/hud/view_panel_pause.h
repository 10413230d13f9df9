// The pause button and its panel. The match stands still by its manager, not by the game's clock, so that everything
// else goes on moving.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

enum class AreYouSureType { Restart = 0, CharacterSelect = 1, PreviousMenu = 2 };
SCENE_ENUM(AreYouSureType, Restart, CharacterSelect, PreviousMenu)

class PauseShade : public Image {  // over the battle, which stands still
public:
  void Draw(Painter& painter, const Placement& place, const Box& box, float opacity) override;

  SCENE_COMPONENT(PauseShade, Image)
};

class View_Panel_AreYouSure : public Component {  // asks before it leaves; the match goes on
public:
  Ref<Label> Text_Heading, cost;
  std::string String_Restart, String_CharacterSelect, String_PreviousMenu;

  void OpenPanel(AreYouSureType type);
  void Button_Yes();
  void Stay() { node->SetActive(false); }

  void OnFrame() override;

private:
  AreYouSureType asked = AreYouSureType::Restart;

  SCENE_COMPONENT(View_Panel_AreYouSure, Component)
};

class View_Panel_Pause : public Component {
public:
  Ref<Node> Panel_Pause, BG_Fade;
  Ref<Node> MusselCount, PearlCount;  // the first only where mussels are spent
  Ref<Node> button_Pause, button_Restart, button_CharacterSelect, button_TutorialTip;
  Ref<Node> button_Pages;  // how to play; the classic battle has it
  Ref<Image> button_Music, button_SoundFX;
  Ref<Label> text_MusselCount, text_MusselTimeTilReplenishment, text_PearlCount;
  Ref<Node> Tip;  // how to fight with this fighter, once somebody asks
  Ref<Label> text_Tip;
  Ref<View_Panel_AreYouSure> leaving;  // asked by the back key where nobody can pause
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
  void OnDisable() override;

private:
  void GoBack(bool runs);  // by the back key, in a match that goes on or not
  void ShowPurse();
  void PauseForAbsent();
  void AskBeforeLeaving();
  void ClosePanel();
  void ShowSwitches();

  bool ended = false, absenceSeen = false;

  SCENE_COMPONENT(View_Panel_Pause, Component)
};
