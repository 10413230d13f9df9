// The sheet over every scene on which dialogs, pop-ups and the loading indicator stand. It is made when first asked for
// and outlives all scenes. Titles, messages and captions may be keys ("LK.Error") or plain words.
#pragma once
#include <functional>
#include <string>

#include "engine/core/component.h"
#include "engine/core/global.h"

class Button;
class DialogPanel;

class ClosedByBackKey {  // panels on the sheet that the phone's back key, or Escape, closes
public:
  virtual Button* BackButton() = 0;  // does the same; null when they stay

protected:
  ~ClosedByBackKey() = default;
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

  // Puts a panel on top of everything, over the whole screen. It stays there, across scenes, until its owner ends it.
  static void ShowCustomDialog(Node* dialog, Vec2 scale = {1, 1});
  static bool HasDialog(const Node* dialog);  // it stands here, shown or not
  static bool ShowsAny();

  void OnFrame() override;

private:
  static void SetLoading(bool on);

  Ref<DialogPanel> dialogTemplate;
  Ref<Node> loadingPanel;

  SCENE_COMPONENT(DialogManager, Component)
};
