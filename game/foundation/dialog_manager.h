// The sheet over every scene on which dialogs, pop-ups and the loading indicator stand. It is made when first asked for
// and outlives all scenes; what stands on it closes with the scene below, unless it asks to stay. Titles, messages and
// captions may be keys ("LK.Error") or plain words. One press is enough: what opens takes all fingers off what lies
// below it, and what closes takes no more of them.
#pragma once
#include <deque>
#include <functional>
#include <string>

#include "engine/core/component.h"
#include "engine/core/global.h"

class Button;
class DialogPanel;

class PanelOnSheet {  // what the sheet asks of a panel that has more to say
public:
  virtual Button* BackButton() = 0;  // the phone's back key, or Escape, does the same; null: nothing
  virtual bool OutlivesScene() const { return false; }

protected:
  ~PanelOnSheet() = default;
};

class DialogManager : public Component {
public:
  static constexpr int Order = -500;  // sees the back key before the scene does
  using Callback = std::function<void()>;

  static DialogManager* instance();

  // One answer, or a question with two. Any of the buttons closes the dialog and calls what belongs to it, once.
  static DialogPanel* Show(const std::string& title, const std::string& message,
                           const std::string& cancelButtonTitle = "", Callback onCancelCallback = {});
  static DialogPanel* ShowConfirmDialog(const std::string& title, const std::string& message,
                                        const std::string& confirmButtonTitle, const std::string& cancelButtonTitle,
                                        Callback onConfirmCallback = {}, Callback onCancelCallback = {});

  // From any thread; seen with the next frame. One HideLoading ends any number of ShowLoading.
  static void ShowLoading();
  static void HideLoading();
  static void HoldScreen();  // nothing else is pressed from this moment on, until it is released
  static void ReleaseScreen();

  // Puts a panel on top of everything, over the whole screen. What lies below takes no touch from the first frame on:
  // the panel's "Shade", or nothing to see, covers it however the panel itself comes and goes.
  static void ShowCustomDialog(Node* dialog, Vec2 scale = {1, 1});
  static void EndTouches(Node* panel);        // it closes: seen until it is gone, but no longer pressed
  static bool HasDialog(const Node* dialog);  // it stands here, shown or not
  static bool ShowsAny();
  static void CloseAll();  // as at the end of a scene

  // For what opens by itself, with no press that it follows from: once everything else has closed and the curtain is
  // up, in the order asked for. It never opens if `who` is gone by then, or CloseAll comes first.
  static void InTurn(Component* who, Callback open);
  static bool IsCovered(const Node* panel);  // a panel that closes by itself doesn't count that time

  void OnCreate() override;
  void OnFrame() override;
  void OnLateFrame() override { FitShades(); }

private:
  struct Shaded {
    Ref<Node> panel, shade;
  };
  struct Waiting {
    Ref<Component> who;
    Callback open;
  };

  static void SetLoading(bool on);
  void Shade(Node* panel);
  void FitShades();
  std::vector<Node*> Panels() const;  // from the lowest
  void PressBack();
  void OpenNext();
  void OnSceneEnds(const std::string&);

  Ref<DialogPanel> dialogTemplate;
  Ref<Node> loadingPanel;
  std::vector<Shaded> shades;
  std::deque<Waiting> waiting;

  SCENE_COMPONENT(DialogManager, Component)
};
