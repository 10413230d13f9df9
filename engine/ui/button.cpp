#include "engine/ui/button.h"

#include "engine/ui/image.h"
#include "engine/ui/key_router.h"

void Button::Click() { click.Raise(); }

// The picture decides, so that every button that looks yellow reacts to Enter. Buttons with text come before icons.
int Button::EnterPriority() const {
  auto image = node->Get<Image>();
  if (!image || !image->picture) return 0;
  const std::string_view look = image->picture->path;
  const int colour = goesOn || look.ends_with("ButtonYellow") ? 2 : look.ends_with("ButtonGreen") ? 1 : 0;
  auto speaks = [](auto label) { return !label->text.empty(); };
  return colour && std::ranges::any_of(node->AllInChildren<Label>(), speaks) ? colour + 2 : colour;
}

void Button::OnEnable() {
  if (EnterPriority()) keyRouter->DefaultButtonAppeared();
}

void Button::OnFrame() { Show(!interactable ? Look::Off : Held() ? Look::Pressed : Look::Normal); }

void Button::OnDisable() {
  spring.Kill();
  PlaceFace(0);
  if (look == Look::Pressed) Show(Look::Normal);
}

void Button::OnTouchDown(const Touch&) { Show(Look::Pressed); }

void Button::OnTouchUp(const Touch&, bool inside) {
  if (inside) Click();
}

void Button::Show(Look next) {
  if (next == look) return;
  look = next;
  if (auto image = node->Get<Image>()) {
    image->instead = look == Look::Pressed ? pressedPicture : look == Look::Off ? offPicture : Ref<Picture>();
    image->shade = look == Look::Pressed ? pressedTint : look == Look::Off ? offTint : Color();
  }
  if (!face) return;
  UpdateFace();
  spring.Kill();
  if (look == Look::Pressed) PlaceFace(-depth);
  else if (height != 0)
    spring = Tween::To<float>(
                 this, [this] { return height; }, [this](float h) { PlaceFace(h); }, 0, 0.16f)
                 .Ease(Ease::OutBack)
                 .RealTime();
}

void Button::UpdateFace() {
  bool off = look == Look::Off;
  for (auto image : face->AllInChildren<Image>(true)) image->shade = Color().Faded(off ? 0.75f : 1);
  for (auto& [label, style] : ownStyles)
    if (label) label->TakeStyle(style);
  ownStyles.clear();
  if (!off || offStyle.empty()) return;
  for (auto label : face->AllInChildren<Label>(true)) ownStyles.push_back({label, label->TakeStyle(offStyle)});
}

// Adds the change in height to the face's position instead of setting it, so that other code can move the face, too.
void Button::PlaceFace(float next) {
  if (face && face->rect) face->rect->position.y += next - height;
  height = next;
}

SCENE_NAMES(Button, click, pressedPicture, offPicture, pressedTint, offTint, offStyle, face, depth, goesOn, Click)
