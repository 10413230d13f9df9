// A button: raises `click` when a finger comes down on it and is lifted on it. While it is pressed, its label and icon
// are shifted down; afterwards they spring back.
#pragma once
#include "engine/graphics/picture.h"
#include "engine/motion/tween.h"
#include "engine/ui/control.h"
#include "engine/ui/label.h"

class Button : public Control {
public:
  Event<> click;
  Ref<Picture> pressedPicture, offPicture;  // replace its image's picture while it is pressed, or not interactable
  Color pressedTint, offTint;               // tint its image while it is pressed, or not interactable
  std::string offStyle;                     // text style of its labels while it isn't interactable; empty: unchanged
  Ref<Node> face;                           // the node that contains its label and icon
  float depth = 7;                          // how far the face moves down while the button is pressed
  bool goesOn = false;                      // true: the Enter key treats it like a yellow button, whatever its picture

  void Click();               // raises `click`, even if the button isn't interactable
  int EnterPriority() const;  // priority for the Enter key, yellow before green; 0: Enter never presses it

  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;
  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch, bool inside) override;

private:
  enum class Look : uint8_t { Normal, Pressed, Off };
  void Show(Look next);
  void PlaceFace(float height);
  void UpdateFace();

  Look look = Look::Normal;
  float height = 0;  // how far the face is above its place at rest
  Tween spring;
  std::vector<std::pair<Ref<Label>, std::string>> ownStyles;  // the styles to restore on labels that use `offStyle`

  SCENE_COMPONENT(Button, Control)
};
