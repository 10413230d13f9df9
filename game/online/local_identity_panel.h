// Stands in for a social network's login: who plays on this device? Everybody here has a name, and no password.
#pragma once
#include <functional>

#include "engine/ui/text_field.h"
#include "game/foundation/dynamic_panel.h"

class LocalIdentityPanel : public DynamicUISingleton<LocalIdentityPanel> {
public:
  using Answer = std::function<void(const std::string* name)>;  // null: the player closed it
  static void Ask(Answer answer);                               // answered once

  void OnCreate() override;
  void Close() override;

private:
  void FillNames();  // those that played here before
  void Choose(const std::string& name);
  void Tell(const std::string* name);

  Ref<TextField> nameInput;
  Ref<Button> confirmButton;
  Ref<Node> known;           // seen once somebody has played here
  Ref<Button> nameTemplate;  // hidden; the names are copies beside it
  Answer answer;

  SCENE_COMPONENT(LocalIdentityPanel, DynamicUISingleton<LocalIdentityPanel>)
};
