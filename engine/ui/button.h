// A button: raises `click` when a finger that came down on it goes up on it.
// It looks pressed at once; what stands on its face goes down with it and springs back.
#pragma once
#include "engine/graphics/picture.h"
#include "engine/motion/tween.h"
#include "engine/ui/control.h"
#include "engine/ui/label.h"

class Button : public Control {
public:
  Event<> click;
  Ref<Picture> pressedPicture, offPicture;  // shown in place of its image's own
  Color pressedTint, offTint;               // its image is multiplied by them
  std::string offStyle;                     // of the texts on its face; none: they stay as they are
  Ref<Node> face;                           // carries label and icon
  float depth = 7;                          // how far the face goes down
  bool goesOn = false;                      // here the game goes on: the Enter key takes it for a yellow one

  void Click();        // runs the listeners, whatever its state
  int Agrees() const;  // the Enter key presses what agrees most, yellow before green; 0: nothing that it would press

  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;
  void OnTouchDown(const Touch& touch) override;
  void OnTouchUp(const Touch& touch, bool inside) override;

private:
  enum class Look : uint8_t { Normal, Pressed, Off };
  void Show(Look next);
  void PlaceFace(float height);
  void DressFace();

  Look look = Look::Normal;
  float height = 0;  // of the face, above where it lies when nobody touches it
  Tween spring;
  std::vector<std::pair<Ref<Label>, std::string>> ownStyles;  // of the texts, while they look off

  SCENE_COMPONENT(Button, Control)
};
