// Replaces a social network's login: players choose a name on this device, without a password.
#pragma once
#include <functional>

#include "engine/ui/text_field.h"
#include "game/foundation/dynamic_panel.h"

class LocalIdentityPanel : public DynamicUISingleton<LocalIdentityPanel> {
public:
  using Answer = std::function<void(const std::string* name)>;  // null: the player closed the panel
  static void Ask(Answer answer);                               // calls `answer` once

  void OnCreate() override;
  void Close() override;

private:
  void FillNames();  // the players known on this device
  void Choose(const std::string& name);
  void Reply(const std::string* name);

  Ref<TextField> nameInput;
  Ref<Button> confirmButton;
  Ref<Node> known;           // shown if there are known players
  Ref<Button> nameTemplate;  // hidden; copied for each name
  Answer answer;

  SCENE_COMPONENT(LocalIdentityPanel, DynamicUISingleton<LocalIdentityPanel>)
};
