// Selects the game's language: shows a language's flag and name, with arrows to the previous and the next language.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/language_data.h"

class LanguageButton : public Component {
public:
  void OnEnable() override;

private:
  void Previous() { Go(-1); }
  void Next() { Go(1); }
  void Go(int step);
  void ShowEntry();

  Ref<Button> left, right;
  Ref<Label> text;
  Ref<Image> flag;
  std::vector<LanguageInfo*> m_Languages;
  size_t index = 0;

  SCENE_COMPONENT(LanguageButton, Component)
};
