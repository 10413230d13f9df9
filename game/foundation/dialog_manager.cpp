#include "game/foundation/dialog_manager.h"

#include "game/foundation/dialog_panel.h"
#include "game/foundation/kept_service.h"
#include "game/foundation/main_thread_dispatcher.h"

static Global<Ref<DialogManager>> _inst;

DialogManager* DialogManager::instance() { return KeptPanel(_inst, "DynamicUI/DialogManagerCanvas"); }

static DialogPanel* NewDialog(const DialogPanel& from, Node* canvas) {
  return from.node->Copy(canvas, false)->Get<DialogPanel>();
}

DialogPanel* DialogManager::Show(const std::string& title, const std::string& message,
                                 const std::string& cancelButtonTitle, Callback onCancelCallback) {
  auto manager = instance();
  return NewDialog(*manager->dialogTemplate, manager->node)
      ->Show(title, message, cancelButtonTitle, std::move(onCancelCallback));
}

DialogPanel* DialogManager::ShowConfirmDialog(const std::string& title, const std::string& message,
                                              const std::string& confirmButtonTitle,
                                              const std::string& cancelButtonTitle, Callback onConfirmCallback,
                                              Callback onCancelCallback) {
  auto manager = instance();
  return NewDialog(*manager->dialogTemplate, manager->node)
      ->ShowWithConfirmButton(title, message, confirmButtonTitle, cancelButtonTitle, std::move(onConfirmCallback),
                              std::move(onCancelCallback));
}

void DialogManager::SetLoading(bool on) {
  MainThreadDispatcher::Invoke([on] {
    auto panel = instance()->loadingPanel;
    if (on) panel->SetAsLast();
    panel->SetActive(on);
  });
}
void DialogManager::ShowLoading() { SetLoading(true); }
void DialogManager::HideLoading() { SetLoading(false); }

void DialogManager::ShowCustomDialog(Node* dialog, Vec2 scale) {
  if (!dialog) return;
  dialog->SetParent(instance()->node, false);
  dialog->scale = scale;
  if (!dialog->rect) dialog->rect = std::make_unique<RectPlace>();
  *dialog->rect = {.anchorMin = {0, 0}, .anchorMax = {1, 1}, .pivot = dialog->rect->pivot};
  dialog->SetAsLast();
  dialog->SetActive(true);
}

bool DialogManager::HasDialog(const Node* dialog) {
  auto canvas = instance()->node;
  while (dialog && dialog != canvas) dialog = dialog->Parent();
  return dialog;
}

static std::vector<Node*> ShownOn(Node* sheet) {
  auto panels = sheet->Children();
  std::erase_if(panels, [](Node* panel) { return !panel->Active(); });
  return panels;
}
bool DialogManager::ShowsAny() { return !ShownOn(instance()->node).empty(); }

void DialogManager::OnFrame() {
  if (!input->BackPressed()) return;
  const auto panels = ShownOn(node);
  if (panels.empty()) return;
  input->TakeBack();
  auto top = panels.back()->Get<ClosedByBackKey>();
  auto button = top ? top->BackButton() : nullptr;
  if (button && button->Usable()) button->Click();
}

SCENE_NAMES(DialogManager, dialogTemplate, loadingPanel)
