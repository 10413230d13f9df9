// Where the player chooses the enhancer that comes along to the next online match; the button that opens it; and the
// question whether to buy one that isn't there.
#pragma once
#include <functional>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dynamic_panel.h"

class BattleEnhancerInventory : public DynamicUISingleton<BattleEnhancerInventory> {
public:
  static void Hide();  // nothing when it isn't there

  void ShowInfo();
  void HideInfo();

  void OnEnable() override;

private:
  Ref<Node> showInfoButton, InfoPanel;
  Tween attention;  // until the info was read once

  SCENE_COMPONENT(BattleEnhancerInventory, DynamicUISingleton<BattleEnhancerInventory>)
};

class BattleEnhancerLoader : public Component {  // on a button, which wears what was chosen
public:
  void OnEnable() override;

private:
  void Refresh();
  void Open() { BattleEnhancerInventory::Show(); }

  Ref<Image> icon;
  Ref<Label> levelTxt;
  Ref<Picture> nothing;  // shown while none comes along

  SCENE_COMPONENT(BattleEnhancerLoader, Component)
};

class BattleEnhancerDialog : public DynamicPanel {
public:
  static void Show(const std::string& title, const std::string& name, const std::string& message,
                   const std::string& yellowButtonTitle, const std::string& grayButtonTitle,
                   std::function<void()> onYellowButton, std::function<void()> onGrayButton = {});

private:
  Ref<Label> titleTxt, itemNameTxt, messageTxt;
  Ref<Button> yellowButton, grayButton;

  SCENE_COMPONENT(BattleEnhancerDialog, DynamicPanel)
};
