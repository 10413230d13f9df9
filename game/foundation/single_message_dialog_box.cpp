#include "game/foundation/single_message_dialog_box.h"

#include "engine/motion/moves.h"
#include "game/foundation/dynamic_panel.h"

static Global<Ref<SingleMessageDialogBox>> _box;
constexpr float fadeSeconds = 0.5f;

SingleMessageDialogBox* SingleMessageDialogBox::instance() { return LoadedPanel(_box); }

void SingleMessageDialogBox::Show(const std::string& msg) {
  instance()->message->text = msg;
  instance()->node->SetActive(true);
}

void SingleMessageDialogBox::OnEnable() {
  if (!_box.value) _box = Ref<SingleMessageDialogBox>(this);
  Listen(closeButton->click, &SingleMessageDialogBox::OnClick);
  fadeAnim.Kill();
  fadeGroup->node->SetActive(true);
  fadeAnim = Fade(fadeGroup.Get(), 1, fadeSeconds).From(0.0f);
}

void SingleMessageDialogBox::Close(std::function<void()> onDone, const std::function<void()>& onPreClose) {
  if (onPreClose) onPreClose();
  fadeAnim.Kill();
  auto end = [this, onDone = std::move(onDone)] {
    if (onDone) onDone();
    (fadeGroup ? fadeGroup->node : node)->SetActive(false);
  };
  if (fadeGroup) fadeAnim = Fade(fadeGroup.Get(), 0, fadeSeconds).Done(this, end);
  else end();
}

SCENE_NAMES(SingleMessageDialogBox, closeButton, fadeGroup, message)
SCENE_NAMES(TempPopupUI, buttonClose)
