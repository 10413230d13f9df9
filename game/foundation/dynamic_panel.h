// Panels that are loaded when first needed, stand on the dialog canvas over every scene and are gone once hidden.
//
//   class VipPanel : public DynamicUISingleton<VipPanel> { ... SCENE_COMPONENT(VipPanel, DynamicUISingleton<VipPanel>)
//   };
//
// and a panel of that name, with that component at its top, in content/DynamicUI: then `VipPanel::Show()` opens it.
// PopupCanvas does the same for pop-ups that open while the game stands still; closing one lets the game go on.
#pragma once
#include "engine/core/component.h"
#include "engine/core/global.h"
#include "engine/motion/tween.h"
#include "engine/scene/template.h"
#include "engine/ui/button.h"
#include "game/foundation/dialog_manager.h"

// The copy of DynamicUI/NAME that there is, or a new hidden one; until it is shown it belongs to the scene.
template <class T>
T* LoadedPanel(Global<Ref<T>>& _inst) {
  if (auto found = _inst.value.Get()) return found;
  auto made = Instantiate(std::string("DynamicUI/") + T::type.name, nullptr, false)->template Get<T>();
  if (!made) throw std::runtime_error(std::string("DynamicUI/") + T::type.name + " has no such component at its top");
  _inst = Ref<T>(made);
  return made;
}

class DynamicPanel : public Component, public PanelOnSheet {  // what all of the first kind do
public:
  Ref<Button> closeButton;  // may be missing
  bool canPlayEnterAnim = false;
  bool realTime = false;  // comes and goes while the game stands still

  void Leave();  // one press is enough: from here on it takes no other
  virtual void PlayShowAnim();
  virtual void Open() { PlayShowAnim(); }
  virtual void Close();
  virtual void OnShow() {}  // the moment to fill it

  Button* BackButton() override { return closeButton.Get(); }

  void OnEnable() override;

protected:
  virtual void PlayHideAnim();  // and it is gone

  SCENE_COMPONENT(DynamicPanel, Component)
};

template <class T>
class DynamicUISingleton : public DynamicPanel {
public:
  static inline Global<Ref<T>> _inst;

  static T* instance() {
    T* panel = LoadedPanel(_inst);
    panel->canPlayEnterAnim = true;
    return panel;
  }
  static void Show() {  // does nothing while it is shown
    T* panel = instance();
    if (DialogManager::HasDialog(panel->node)) return;
    panel->OnShow();
    DialogManager::ShowCustomDialog(panel->node, {0, 0});
  }
  static void Hide() { instance()->Leave(); }
};

class PopupPanel : public Component, public PanelOnSheet {  // what all pop-ups do; on real time
public:
  Ref<Button> closeButton;

  Sequence Close();  // at its end the game runs at normal speed, and the pop-up is gone
  void ClosePopup() { Close(); }
  Button* BackButton() override { return closeButton.Get(); }

  void OnEnable() override;

  SCENE_COMPONENT(PopupPanel, Component)
};

template <class T, class Panel = PopupPanel>
class PopupCanvas : public Panel {
public:
  static inline Global<Ref<T>> _inst;

  static T* instance() { return LoadedPanel(_inst); }
  static void Show() { DialogManager::ShowCustomDialog(instance()->node); }
  static Sequence Hide() { return instance()->Close(); }
};
