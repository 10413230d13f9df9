#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/scroll_view.h"

void ScrollBar::Set(float next) {
  next = std::clamp(next, 0.0f, 1.0f);
  if (view) {
    Vec2 position = view->Position();
    (upright ? position.y : position.x) = next;
    view->SetPosition(position);
  }
  if (next == value) return;
  value = next;
  changed.Raise(value);
}

void ScrollBar::OnLateFrame() {
  if (view) {
    value = upright ? view->Position().y : view->Position().x;
    length = upright ? view->Visible().y : view->Visible().x;
    if (auto track = node->Get<Graphic>()) track->Enable(length < 1);
  }
  if (!thumb || !thumb->rect) return;
  thumb->SetActive(length < 1);
  auto axis = upright ? &Vec2::y : &Vec2::x;
  const float shown = ThumbLength(), start = (1 - shown) * value;
  // While the list is pulled past an end, the thumb gets shorter, at most by half.
  thumb->rect->anchorMin.*axis = std::clamp(start, 0.0f, 1 - shown / 2);
  thumb->rect->anchorMax.*axis = std::clamp(start + shown, shown / 2, 1.0f);
}

// The point of the thumb that was touched stays under the finger. A touch beside the thumb moves its middle there.
void ScrollBar::OnTouchDown(const Touch& touch) {
  const float at = At(touch), shown = ThumbLength(), start = (1 - shown) * value;
  grabbed = at >= start && at <= start + shown ? at - start : shown / 2;
  OnTouchMove(touch);
}

void ScrollBar::OnTouchMove(const Touch& touch) {
  if (length < 1) Set((At(touch) - grabbed) / (1 - ThumbLength()));
}

float ScrollBar::ThumbLength() const { return std::max(length, 0.08f); }

float ScrollBar::At(const Touch& touch) const {
  Vec2 share = ShareAt(node, touch.place);
  return upright ? share.y : share.x;
}

SCENE_NAMES(ScrollBar, view, upright, value, length, changed, thumb, Set)
