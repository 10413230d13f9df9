// The player's amplifiers: which ones there are, what the chosen one does, and a button that puts it in force. And the
// clock of the one that runs, beside the battle points.
#pragma once
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"
#include "game/player_data/bp_amplifier.h"

class BPAmplifierCanvas : public DynamicUISingleton<BPAmplifierCanvas> {
public:
  void OnShow() override { FillItemsGrid(); }
  void OnActivate();
  void OnStockUp();

private:
  void FillItemsGrid();
  void Select(const BPAmplifierItem& item, Node* cell);

  Ref<Node> grid, preview, stockEmpty;
  Ref<Template> cell;
  Ref<Image> selectedImage;
  Ref<Label> selectedName, selectedDescription;
  BPAmplifierItem activeItem;

  SCENE_COMPONENT(BPAmplifierCanvas, DynamicUISingleton<BPAmplifierCanvas>)
};

class BPAmplifierLoader : public Component {  // on a button
public:
  void OnCreate() override;

private:
  SCENE_COMPONENT(BPAmplifierLoader, Component)
};

class BPTimerIndicator : public Component {
public:
  static std::string getRemainingTime();  // "2:05:09"; empty when it is over

  void OnFrame() override;

private:
  Ref<Node> running;  // shown while one runs
  Ref<Image> icon;
  Ref<Label> timeText, precentageText;

  SCENE_COMPONENT(BPTimerIndicator, Component)
};
