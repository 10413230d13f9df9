// Two arrows that select how many items to buy at once.
#pragma once
#include "engine/ui/button.h"

class OptionSelectPanel : public Component {
public:
  struct OptionData {
    std::string title;
    float value = 0;
    std::string info;
  };
  Event<const OptionData&> OnSelectionChanged;

  int selection() const { return _select; }
  void SetSelection(int index);  // clamps `index` to the list
  void Next();
  void Prev();

  void OnEnable() override;
  void OnStart() override { SetSelection(0); }
  void CheckSettings() override;

private:
  int _select = 0;
  std::vector<OptionData> optionList;
  Ref<Button> leftButton, rightButton;
  Ref<Label> titleTxt;

  SCENE_COMPONENT(OptionSelectPanel, Component)
};
SCENE_RECORD(OptionSelectPanel::OptionData, title, value, info)
