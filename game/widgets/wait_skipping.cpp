#include "game/widgets/wait_skipping.h"

#include "engine/ui/button.h"
#include "engine/ui/graphic.h"
#include "engine/ui/group.h"
#include "engine/ui/touch_router.h"

// ---- Skipping

static Global<bool> touched{false}, keptUntilBattle{false};
static Global<double> touchesCountFrom{0}, lastAsked{-1};  // real time

bool WaitSkipping::IsOn() {
  if (now.scale == 0) return false;  // touches belong to the pop-up that has paused the game
  lastAsked = now.real;
  *touched |= now.real >= touchesCountFrom && input->AnythingPressed();
  return touched || keptUntilBattle;
}
bool WaitSkipping::IsPossible() {
  static constexpr double FRAME = 0.1;
  return !touched && !keptUntilBattle && now.real - lastAsked < FRAME;
}
void WaitSkipping::KeepUntilBattle() { keptUntilBattle = true; }
void WaitSkipping::ResetUnlessKept() {
  if (!keptUntilBattle) Reset(IGNORED_AFTER_CHANGE);
}
void WaitSkipping::Reset(float ignoredSeconds) {
  touched = false;
  keptUntilBattle = false;
  touchesCountFrom = now.real + ignoredSeconds;
}

Routine SecondsOrTouch(float seconds) {
  do {
    co_await NextFrame{};
    seconds -= now.delta;
  } while (seconds > 0 && !WaitSkipping::IsOn());
}

// ---- Delayed buttons

void DelayButtons(Sequence& page, Node* card, bool keepsTouch) {
  auto delayed = card->GetOrAdd<DelayedButtons>();
  delayed->Disable(keepsTouch);
  page.Then([delayed] { delayed->StartDelay(); });
}

void DelayedButtons::Disable(bool itKeepsTouch) {
  buttons = Ref(node->GetOrAdd<Group>());
  buttons->interactable = false;
  touchedEarly = nullptr;
  keepsTouch = itKeepsTouch;
  delayStart = std::numeric_limits<double>::infinity();
}
void DelayedButtons::StartDelay() { delayStart = now.real; }

void DelayedButtons::OnFrame() {
  static constexpr double KEEPS_FROM = 0.2, DELAY = 0.5;
  if (!buttons || buttons->interactable) return;
  const double passed = now.real - delayStart;
  if (keepsTouch && passed >= KEEPS_FROM) KeepTouch();
  if (passed < DELAY) return;
  buttons->interactable = true;
  auto button = dynamic_cast<Button*>(touchedEarly.Get());
  if (button && button->Usable()) button->Click();
}

void DelayedButtons::KeepTouch() {
  for (auto& touch : input->touches) {
    auto hit = touch.Down() ? GraphicAt(touch.place) : nullptr;
    auto control = hit ? ControlAbove(hit->node) : nullptr;
    if (control && touchRouter->AcceptsTap(*control)) touchedEarly = Ref(control);
  }
}

// ---- Pages

void SkipOnTouch::Watch(Sequence next) {
  if (!steps && !WaitSkipping::IsOn()) WaitSkipping::Reset(WaitSkipping::IGNORED_AFTER_CHANGE);
  steps = std::move(next);
  skipped = false;
}

void SkipOnTouch::OnFrame() {
  static constexpr float SKIPPED_LENGTH = 0.2f;
  if (skipped || !steps.Playing() || !WaitSkipping::IsOn()) return;
  skipped = true;
  touched = false;  // the next page is skipped only after another touch
  steps.Pace(std::max(steps.Length() / SKIPPED_LENGTH, 1.0f));
}

SCENE_NAMES(DelayedButtons)
SCENE_NAMES(SkipOnTouch)
