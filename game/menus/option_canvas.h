// The options: a pop-up over any screen, and the button that opens it.
#pragma once
#include "game/foundation/dynamic_panel.h"

class OptionPopup : public PopupPanel {  // what both pop-ups share
public:
  virtual void OnEmailClick() = 0;  // whom to ask for help

  void OnEnable() override;

private:
  Ref<Button> emailButton;

  SCENE_COMPONENT(OptionPopup, PopupPanel)
};

template <class T> class OptionPopupOf : public OptionPopup {
public:
  static inline Global<Ref<T>> _inst;

  static T* instance() { return LoadedPanel(_inst); }
  static void Show() { DialogManager::ShowCustomDialog(instance()->node); }
  static Sequence Hide() { return instance()->Close(); }
};

class OptionCanvas : public OptionPopupOf<OptionCanvas> {
public:
  void OnEmailClick() override;

  SCENE_COMPONENT(OptionCanvas, OptionPopup)
};

class OptionCanvasForCorvessa : public OptionPopupOf<OptionCanvasForCorvessa> {  // in the player's language
public:
  void OnEmailClick() override;

  SCENE_COMPONENT(OptionCanvasForCorvessa, OptionPopup)
};

class OptionCanvasLoader : public Component {
public:
  void OnCreate() override { executer = node->Get<Button>(); }
  void OnEnable() override { Listen(executer->click, &OptionCanvasLoader::Show); }
  void Show();

private:
  Ref<Button> executer;

  SCENE_COMPONENT(OptionCanvasLoader, Component)
};
