// One stage in a picker: its picture and name, whether it is the player's, and what it costs otherwise.
#pragma once
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"

class PearlBuyButton;

class StageItem : public Component {
public:
  Ref<Label> stageNameText;
  Ref<Node> namePlate;  // what the name stands on
  Ref<Image> stageImage;
  Ref<Node> stageLockObject, stageUnlockObject;  // each may be missing
  Ref<PearlBuyButton> pearlBuyButton;
  int currentStageId = -1;
  Event<int> bought;

  void SetupStage(int stageId);  // nothing when it is shown already, or unknown
  void SetAlpha(float alpha);
  void ShowName(bool shown);  // and its price
  std::string stageName() const;

private:
  void Show();
  void ShowPrice();
  void Bought();

  SCENE_COMPONENT(StageItem, Component)
};
