#include "engine/ui/text_field.h"

#include <algorithm>

#include "engine/core/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/touch_router.h"

static Global<Ref<TextField>> typedIn;  // the one that what is typed goes to

static const std::string dot = "•";

static bool Starts(char byte) { return (byte & 0xc0) != 0x80; }  // a letter in UTF-8

static size_t Letters(std::string_view text) { return size_t(std::count_if(text.begin(), text.end(), Starts)); }

static size_t Next(const std::string& text, size_t byte) {
  if (byte < text.size()) byte++;
  while (byte < text.size() && !Starts(text[byte])) byte++;
  return byte;
}

static size_t Previous(const std::string& text, size_t byte) {
  if (byte > 0) byte--;
  while (byte > 0 && !Starts(text[byte])) byte--;
  return byte;
}

void TextField::Activate() {
  if (active || !Usable()) return;
  if (*typedIn && (*typedIn).Get() != this) (*typedIn)->Deactivate();
  typedIn = Ref<TextField>(this);
  active = true;
  SelectAll();
  if (typing->open) typing->open(kind, ScreenBox(node));
}

void TextField::Deactivate() {
  if (!active) return;
  active = false;
  if ((*typedIn).Get() == this) typedIn = Ref<TextField>();
  if (typing->close) typing->close();
  if (label && label->node->rect) label->node->rect->position.x += slid;
  slid = 0;
  ended.Raise(text);
}

size_t TextField::LetterCount() const { return Letters(text); }

void TextField::Set(const std::string& next) {
  if (next == text) return;
  text = next;
  changed.Raise(text);
}

void TextField::Select(size_t first, size_t last) {
  from = std::min(first, text.size()), to = std::min(last, text.size());
  still = now.real;
}

std::string TextField::Shown() const {
  if (kind != Typing::Kind::Password) return text;
  std::string dots;
  for (size_t i = Letters(text); i > 0; i--) dots += dot;
  return dots;
}

size_t TextField::ToShown(size_t byte) const {
  return kind == Typing::Kind::Password ? Letters({text.data(), std::min(byte, text.size())}) * dot.size() : byte;
}

size_t TextField::FromShown(size_t byte) const {
  if (kind != Typing::Kind::Password) return std::min(byte, text.size());
  size_t at = 0;
  for (size_t letters = byte / dot.size(); letters > 0; letters--) at = Next(text, at);
  return at;
}

size_t TextField::ByteAt(const Touch& touch) const {
  if (!label) return text.size();
  return FromShown(label->ByteAt(PixelsToNode(label->node, touch.place), label->node->LocalBox()));
}

void TextField::OnTouchDown(const Touch& touch) {
  if (!active) return Activate();
  size_t at = ByteAt(touch);
  Select(at, at);
}

void TextField::OnTouchMove(const Touch& touch) {
  if (active && touch.phase == Touch::Phase::Moved) Select(from, ByteAt(touch));
}

void TextField::Insert(const std::string& letters) {
  size_t first = std::min(from, to), last = std::max(from, to);
  std::string next = text;
  next.erase(first, last - first);
  std::string fits;
  for (size_t at = 0; at < letters.size();) {
    size_t end = Next(letters, at);
    std::string letter = letters.substr(at, end - at);
    at = end;
    bool control = letter.size() == 1 && (uint8_t(letter[0]) < ' ' || letter[0] == 127);
    bool digit = letter.find_first_not_of("0123456789") == std::string::npos;
    bool strayBlank = kind == Typing::Kind::Email && letter == " ";  // phones put one behind each word they complete
    if (control || strayBlank || (kind == Typing::Kind::Number && !digit)) continue;
    if (longest > 0 && Letters(next) + Letters(fits) >= size_t(longest)) break;
    fits += letter;
  }
  next.insert(first, fits);
  from = to = first + fits.size();
  still = now.real;
  Set(next);
}

void TextField::MoveCaret(size_t next, bool select) { Select(select ? from : next, next); }

void TextField::Use(const KeyStroke& stroke) {
  bool selected = from != to;
  auto chosen = [&] { return text.substr(std::min(from, to), std::max(from, to) - std::min(from, to)); };
  bool secret = kind == Typing::Kind::Password;
  switch (stroke.key) {
    case Key::Left: return MoveCaret(selected && !stroke.shift ? std::min(from, to) : Previous(text, to), stroke.shift);
    case Key::Right: return MoveCaret(selected && !stroke.shift ? std::max(from, to) : Next(text, to), stroke.shift);
    case Key::Home: return MoveCaret(0, stroke.shift);
    case Key::End: return MoveCaret(text.size(), stroke.shift);
    case Key::Backspace:
      if (!selected) from = Previous(text, to);
      return Insert("");
    case Key::Delete:
      if (!selected) from = Next(text, to);
      return Insert("");
    case Key::A:
      if (stroke.command) SelectAll();
      return;
    case Key::C:
    case Key::X:
      if (!stroke.command || !selected || secret || !typing->copy) return;
      typing->copy(chosen());
      if (stroke.key == Key::X) Insert("");
      return;
    case Key::V:
      if (stroke.command && typing->paste) Insert(typing->paste());
      return;
    case Key::Enter: Deactivate(); return submitted.Raise(text);
    case Key::Escape:
    case Key::Back: input->TakeBack(); return Deactivate();
    default: return;
  }
}

void TextField::OnFrame() {
  if (!active) return;
  if (!Usable()) return Deactivate();
  for (auto& touch : input->touches)
    if (touch.Down()) {
      auto graphic = GraphicAt(touch.place);
      if (!graphic || ControlAbove(graphic->node) != this) return Deactivate();
    }
  from = std::min(from, text.size()), to = std::min(to, text.size());
  if (!input->typed.empty()) Insert(input->typed);
  for (auto stroke : std::vector(input->strokes))
    if (active && stroke.down) Use(stroke);
}

void TextField::OnLateFrame() {
  bool composes = active && !input->composing.empty();
  if (label) {
    std::string shown = Shown();
    if (composes) shown.insert(ToShown(std::min(to, text.size())), input->composing);
    if (label->text != shown) label->text = shown;
  }
  if (hint) hint->SetActive(text.empty() && !composes);
  if (frame) frame->SetActive(active);
  if (caret) caret->SetActive(active && std::fmod(now.real - still, 1.0) < 0.6);
  if (selection) selection->SetActive(active && from != to);
  if (active) PlaceCaret();
}

void TextField::PlaceCaret() {
  if (!label || !label->node->rect) return;
  Box box = label->node->LocalBox();
  size_t composed = input->composing.size();
  Box at = label->Caret(ToShown(to) + composed, box), start = label->Caret(ToShown(from), box);
  if (caret) caret->rect->position.x = at.min.x - box.min.x;
  if (selection) {
    selection->rect->position.x = std::min(at.min.x, start.min.x) - box.min.x;
    selection->rect->size.x = std::abs(at.min.x - start.min.x);
  }
  // Long texts slide under the frame so that the caret stays in sight.
  float width = box.Size().x, x = at.min.x - box.min.x - slid, next = slid;
  if (x > width) next += x - width;
  if (x < 0) next = std::max(next + x, 0.0f);
  label->node->rect->position.x -= next - slid;
  slid = next;
}

SCENE_NAMES(TextField, text, kind, longest, changed, ended, submitted, label, hint, caret, selection, frame, Activate,
            Deactivate, Set, SetSilently, SelectAll)
