// One of several options, with or without pictures: the chosen one is seen, a touch unfolds the list of all.
#pragma once
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class ScrollView;

class DropDown : public Control {
public:
  struct Option {
    std::string text;
    Ref<Picture> picture;
  };
  std::vector<Option> options;  // may change at any time; a list that is unfolded stays as it is
  int value = 0;                // a plain field: its option is shown
  Event<int> changed;

  Ref<Label> label;  // of the chosen one
  Ref<Image> picture;
  // A hidden template that unfolds. Inside it a ScrollView, and as first child of its content a hidden entry: a Button
  // with a Label somewhere on it and, if wanted, a child "Picture".
  Ref<Node> list;

  void Set(int value);
  void SetSilently(int value) { this->value = value; }
  void Unfold();
  void Fold();
  bool Unfolded() const { return bool(cover); }

  void OnFrame() override;
  void OnDisable() override { Fold(); }
  void OnTouchUp(const Touch& touch, bool inside) override;

private:
  void Fill(Node* copy);
  void Place(Node* copy);  // below the field if it fits there, else where there is more room
  void Choose(int value);

  Ref<Node> cover;  // over the whole canvas, carries the list; a touch beside the list folds it

  SCENE_COMPONENT(DropDown, Control)
};
SCENE_RECORD(DropDown::Option, text, picture)
