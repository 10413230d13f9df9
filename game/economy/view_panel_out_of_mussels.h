// Beside a paused battle: mussels for a player who has none left, with one touch.
#pragma once
#include "engine/ui/button.h"
#include "engine/ui/label.h"

enum class BuyMussels { One, Four, Max };
SCENE_ENUM(BuyMussels, One, Four, Max)

class View_Panel_OutOfMussels : public Component {
public:
  void Button_BuyMussels(BuyMussels mussels);
  static int Brings(BuyMussels mussels);  // 0: that isn't offered now
  void Button_OutOfMussels_Close() { sheet->SetActive(false); }

  void OnEnable() override;  // the sheet opens by itself
  void OnFrame() override;   // and closes a moment after all are here

private:
  void BuyMusselsWithPearls(int musselCount, int PearlCost);
  void OnVideoFinished();
  void HideAdButtons();  // or shows them, while there is a film

  Ref<Node> sheet;
  Ref<Node> NotEnoughPearls, MusselReward;  // notes
  Ref<Label> Text_PearlCost_One, Text_PearlCost_Four, filmCount;
  std::vector<Ref<Node>> AdButtons;
  double lastRoom = 0;  // when there was still some

  SCENE_COMPONENT(View_Panel_OutOfMussels, Component)
};

class View_MusselPurchase : public Component {  // on one of its buttons
public:
  void Purchase() { OutOfMusselsScript->Button_BuyMussels(MusselAmount); }

  void OnEnable() override { Listen(node->Get<Button>()->click, &View_MusselPurchase::Purchase); }
  void OnFrame() override;

private:
  BuyMussels MusselAmount{};
  Ref<View_Panel_OutOfMussels> OutOfMusselsScript;

  SCENE_COMPONENT(View_MusselPurchase, Component)
};
