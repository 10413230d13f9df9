// Who and what made the game: a column of names that rolls up in time with its music, then the title screen.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/graphics/picture.h"
#include "engine/ui/label.h"

class Credits : public Component {
public:
  enum class CreditStyle { Heading, Normal, ExtraComments };
  struct CreditRef {
    std::string Text;
    CreditStyle Style = CreditStyle::Normal;
  };

  // Only tells whence they opened: empty after the story's first end, when the way out comes a little later.
  static inline Global<std::string> nextScene{"Menu_Title_Screen"};

  void CreateCreditText();
  void Button_ReturnToMainMenu();
  float Rolled() const { return rolled; }  // from 0 to 1

  void OnStart() override;

private:
  float LayOutTexts();
  void LayOutPictures(float depth);
  Routine Scroll(float PanelHeight);
  void PushLogo();

  Ref<Clip> Audio_BGM;
  Ref<Node> Canvas_Credits, Image_Vorlank;
  Ref<Node> Template_Heading, Template_Normal, Template_Extra, Template_Image;
  std::vector<Ref<Picture>> Sprite_Images;
  std::vector<CreditRef> CreditsText;
  float spacing_Heading = 70, spacing_Normal = 30, spacing_ExtraComment = 100;  // from the entry before
  float IndentY = 300;  // of the pictures, at both ends of the column

  float rolled = 0;

  SCENE_COMPONENT(Credits, Component)
};
