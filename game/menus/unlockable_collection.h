// Tells the player what was newly unlocked for the profile: one picture or title after the other, each until it is
// closed.
#pragma once
#include <vector>

#include "engine/ui/button.h"
#include "game/foundation/dialog_manager.h"
#include "game/player_data/profile_unlockables.h"

class UnlockController;

class UnlockableCollection : public Component, public PanelOnSheet {
public:
  static inline Global<bool> IsProcessing{false};  // until the last one is closed

  // Nothing for those who aren't signed in, nor between ranked matches.
  static void Setup(CharacterNameID charID);
  static void DisplayNewUnlocksOneByOne();  // of the player's character

  void ProcessUnlockables();  // on to the next

  Button* BackButton() override { return closeButton.Get(); }

  void OnDestroy() override { IsProcessing = false; }  // also when its scene ends first

private:
  static UnlockableCollection* Instance();
  static void ShowAnything();
  void Begin();

  Ref<UnlockController> m_UnlockController;
  Ref<Button> closeButton;
  std::vector<const ProfileUnlockables_Avatar*> avatars;
  std::vector<const ProfileUnlockables_Title*> titles;

  SCENE_COMPONENT(UnlockableCollection, Component)
};
