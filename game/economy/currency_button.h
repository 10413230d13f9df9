// Shows how much the player has of something, on the purse that it stands on; a touch tells how to get more.
#pragma once
#include "engine/motion/tween.h"
#include "engine/ui/label.h"
#include "game/foundation/item_ids.h"

void Hop(Node* count);  // it has just changed

class CurrencyButton : public Component {
public:
  Currency currencyType = Currency::PEARL;

  void UpdateCountText();

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;

private:
  void CountOn();  // what came flies in first
  void Write(int amount);

  int owned = 0, written = 0;
  bool changed = false;  // and not counted yet: a panel lies over it
  Tween counting;        // until the number says what is owned

  SCENE_COMPONENT(CurrencyButton, Component)
};

class MusselCountController : public Component {  // the same for mussels: "6/8"
public:
  void OnMusselChanged();
  void OnTimerChanged();

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override { CancelAll(); }

private:
  Ref<Label> timerTxt;  // until the next one comes; may be missing

  SCENE_COMPONENT(MusselCountController, Component)
};
