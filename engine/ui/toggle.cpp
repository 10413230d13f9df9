#include "engine/ui/toggle.h"

#include <algorithm>

void Toggle::OnCreate() {
  if (!group) group = node->InParents<ToggleGroup>();
  if (group) group->Join(this);
  Show(false);
}

void Toggle::Set(bool next) {
  if (next == on) return;
  if (group) group->Join(this);
  on = next;
  if (on && group) group->TurnOffOthers(this, false);
  changed.Raise(next);
}

void Toggle::SetSilently(bool next) {
  if (next && !on && group) group->TurnOffOthers(this, true);
  on = next;
}

void Toggle::OnFrame() {
  if (shown != on) Show(true);
}

void Toggle::OnTouchUp(const Touch&, bool inside) {
  if (!inside || (on && group && !group->allowNone)) return;
  Flip();
}

void Toggle::Show(bool slowly) {
  shown = on;
  for (auto& node : whenOff) node->SetActive(!on);
  for (auto& node : whenOn) node->SetActive(on);
  if (!knob) return;
  slide.Kill();
  auto move = [this](float share) {
    knob->rect->anchorMin.x = knob->rect->anchorMax.x = share;
    knob->rect->pivot.x = share;
  };
  if (!slowly) return move(on);
  slide = Tween::To<float>(
              this, [this] { return knob->rect->anchorMin.x; }, move, on, 0.16f)
              .Ease(Ease::OutBack)
              .RealTime();
}

Toggle* ToggleGroup::Current() const {
  for (auto& toggle : members)
    if (toggle && toggle->on) return toggle.Get();
  return nullptr;
}

void ToggleGroup::AllOff() { TurnOffOthers(nullptr, false); }

void ToggleGroup::Join(Toggle* toggle) {
  if (std::find(members.begin(), members.end(), toggle) == members.end()) members.push_back(toggle);
}

void ToggleGroup::TurnOffOthers(Toggle* but, bool silently) {
  std::erase_if(members, [](auto& toggle) { return !toggle; });
  for (auto& toggle : std::vector(members)) {
    if (!toggle || toggle == but || !toggle->on) continue;
    toggle->on = false;
    if (!silently) toggle->changed.Raise(false);
  }
}

SCENE_NAMES(Toggle, on, changed, group, whenOn, whenOff, knob, Set, SetSilently, Flip)
SCENE_NAMES(ToggleGroup, allowNone, AllOff)
