// A line of text that players type: caret, selection, clipboard, the system's input method and its on-screen keyboard.
// As everywhere, Ctrl goes by words, Ctrl+Z takes back and Ctrl+Y restores; two quick touches select a word.
#pragma once
#include "engine/ui/control.h"
#include "engine/ui/label.h"

class TextField : public Control {
public:
  std::string text;  // a plain field: the label shows what it says
  Typing::Kind kind = Typing::Kind::Text;
  int longest = 0;             // letters; 0: no limit
  Event<std::string> changed;  // with each letter, also while the input method still works on it
  Event<std::string> ended;    // typing is over, for whatever reason

  Ref<Label> label;            // shows the text
  Ref<Node> hint;              // seen while there is no text
  Ref<Node> caret, selection;  // inside the label's rectangle, hung at its left end
  Ref<Node> frame;             // seen while typing

  static TextField* Current();  // the one that is typed in, or null
  void Activate();              // as if touched: everything typed goes here
  void Deactivate();
  bool Active() const { return active; }
  bool Untouched() const { return !typed && text.empty(); }  // nothing was typed yet: no mistake to complain of
  void Set(const std::string& text);                         // tells the listeners of a change
  void SetSilently(const std::string& text) { this->text = text, composed = 0; }
  void Select(size_t from, size_t to);  // bytes of the text; the caret stands at `to`
  size_t LetterCount() const;           // bytes are more
  void SelectAll() { Select(0, text.size()); }

  static bool Write(const KeyStroke& letters);  // into the one that is typed in; false: there is none
  bool Use(const KeyStroke& stroke);            // false: it means more than this field

  void OnEnable() override { awaited = true; }
  void OnFrame() override;
  void OnLateFrame() override;
  void OnDisable() override { Deactivate(); }
  void OnTouchDown(const Touch& touch) override;
  void OnTouchMove(const Touch& touch) override;
  bool TakesDrag(Vec2 way) const override { return active && std::abs(way.x) > std::abs(way.y); }

private:
  std::string Shown() const;  // dots for a password
  size_t ToShown(size_t byte) const;
  size_t FromShown(size_t byte) const;
  size_t ByteAt(const Touch& touch) const;
  size_t Along(size_t byte, int way, bool word) const;  // as far as letters go, or what lies between words
  void Insert(const std::string& letters);              // in place of what is selected
  bool Accepts(const std::string& letter) const;
  std::string Fitting(const std::string& letters, size_t room) const;  // what it accepts, as far as there is room
  void Put(const KeyStroke& letters);
  void TakeIn();
  void Restore(std::vector<std::string>& texts, std::vector<std::string>& others);  // the last one of them
  void Edit(const KeyStroke& stroke);
  void MoveCaret(size_t to, bool select);
  void PlaceCaret();
  bool IsFirstAwaited() const;

  bool active = false;
  bool typed = false;             // ever, even if it was wiped away again
  bool awaited = false;           // nobody has seen it yet: the first of a form is typed in at once
  std::string before;             // what it said when typing began
  std::vector<std::string> past;  // and before each change since
  std::vector<std::string> undone;
  bool goesOn = false;  // letters after letters are taken back together
  double touched = -1;  // when a finger last came down on it, and where
  Vec2 touchedAt;
  bool wordTouched = false;
  size_t composed = 0;      // bytes before the caret that the input method still works on
  std::string composes;     // as it sent them
  size_t from = 0, to = 0;  // what is selected; equal: only the caret
  double still = 0;         // since when the caret stands, for its blinking
  float slid = 0;           // how far the label is pushed left to keep the caret in sight

  SCENE_COMPONENT(TextField, Control)
};
SCENE_ENUM(Typing::Kind, Text, Password, Number, Email)
