// Tells the player what was newly unlocked for the profile: one picture or title after the other, each until it is
// closed.
#pragma once
#include <vector>

#include "engine/audio/clip.h"
#include "engine/ui/button.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/foundation/dialog_manager.h"
#include "game/menus/custom_title.h"

class UnlockableCollection : public Component, public PanelOnSheet {
public:
  static inline Global<bool> IsProcessing{false};  // until the last one is closed

  // Nothing for those who aren't signed in, nor between ranked matches.
  static void Setup(CharacterNameID charID);
  static void DisplayNewUnlocksOneByOne();  // of the player's character

  void ClosePanel();  // and on to the next

  void OnStart() override;
  Button* BackButton() override { return closeButton.Get(); }

private:
  static UnlockableCollection* Instance();
  static void ShowAnything();
  void Begin();
  void ProcessUnlockables();
  void Show(const ProfileUnlockables_Avatar& avatar);
  void Show(const ProfileUnlockables_Title& title);
  std::string Words(const ProfileUnlockables_Base& unlocked, const char* common, const char* special, int number) const;
  void Animate();

  Ref<Group> transparency;
  Ref<Node> mainPanel, RaysPanel;
  Ref<Image> UnlockableImage;
  Ref<Label> UnlockableText;
  Ref<CustomTitle> Title;
  Ref<Clip> unlockSFX;
  Ref<Button> closeButton;
  std::vector<const ProfileUnlockables_Avatar*> avatars;
  std::vector<const ProfileUnlockables_Title*> titles;

  SCENE_COMPONENT(UnlockableCollection, Component)
};
