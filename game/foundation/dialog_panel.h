// One message or question: a box that springs up over a darkened screen, also while the game stands still.
// Show it through DialogManager.
#pragma once
#include "engine/audio/clip.h"
#include "engine/core/component.h"
#include "engine/motion/tween.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/scroll_view.h"
#include "game/foundation/dialog_manager.h"

// Questions that lead away from something, or cost what one may regret: the safe answer is the green one, which the
// Enter key gives. It also belongs on the right.
void AdviseAgainst(Button& costly, Button& safe);

class DialogPanel : public Component, public PanelOnSheet {
public:
  using Callback = std::function<void()>;

  DialogPanel* Show(const std::string& title, const std::string& message, const std::string& cancelButtonTitle,
                    Callback onCancelCallback);
  DialogPanel* ShowWithConfirmButton(const std::string& title, const std::string& message,
                                     const std::string& confirmButtonTitle, const std::string& cancelButtonTitle,
                                     Callback onConfirmCallback, Callback onCancelCallback);
  void Close();  // shrinks away and is gone; from here on its buttons do nothing

  // For a button that should leave the dialog open; what it calls is still called.
  DialogPanel* RemoveCloseEventToCancelButton();
  DialogPanel* RemoveCloseEventToConfirmButton();

  DialogPanel* AdviseCancel();  // what it asks is costly: see AdviseAgainst

  // What it is about, and what that costs.
  DialogPanel* ShowGoods(Picture* what, Picture* coin, const std::string& price);

  DialogPanel* SetInEase(Ease ease) { return inEase = ease, this; }
  DialogPanel* SetOutEase(Ease ease) { return outEase = ease, this; }
  DialogPanel* SetInDuration(float seconds) { return inDuration = seconds, this; }
  DialogPanel* SetOutDuration(float seconds) { return outDuration = seconds, this; }

  Button* BackButton() override { return cancelButton->node->Active() ? cancelButton.Get() : nullptr; }
  bool OutlivesScene() const override { return !asks; }
  void OnCreate() override;
  void OnStart() override;

private:
  void AddAnswer(Button& button, Callback callback);
  void Appear();
  void PlaceMessage();

  Ease inEase = Ease::OutBounce, outEase = Ease::Linear;
  float inDuration = 0.5f, outDuration = 0.3f;
  Ref<Node> panel;  // the box itself
  Ref<Image> inputBlockerBG;
  Ref<Label> titleTxt, messageTxt;
  Ref<ScrollView> messageScrollView;
  Ref<Button> cancelButton, confirmButton, roundCloseButton;
  Ref<Label> cancelButtonTitleTxt, confirmButtonTitleTxt;
  Ref<Node> buttonGroup;                             // holds the confirm button
  Ref<Node> cancelSign;                              // on the cancel button while it has no caption
  Ref<Picture> refusePicture, refusePressedPicture;  // the cancel button beside one that agrees

  Ref<Node> goods;  // beside the message
  Ref<Image> goodsPicture, goodsCoin;
  Ref<Label> goodsPrice;

  Ref<Clip> sound;  // as it springs up

  bool cancelCloses = true, confirmCloses = true;
  bool asks = false;  // somebody waits for an answer; else it only tells, often why the scene changes
  bool closing = false;
  Sequence movement;

  SCENE_COMPONENT(DialogPanel, Component)
};
