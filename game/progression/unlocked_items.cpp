#include "game/progression/unlocked_items.h"

#include "game/player_data/profile_unlockables.h"
#include "game/progression/unlock_controller.h"

UnlockController& UnlockedItems::NewTile() {
  auto made = tile->Copy(list.Get())->Get<UnlockController>();
  made->Animate(delay + 0.15f * float(count++));
  return *made;
}

void UnlockedItems::Show(const Items& items) {
  for (auto one : items) {
    if (auto avatar = dynamic_cast<const ProfileUnlockables_Avatar*>(one)) NewTile().SetupAvatar(*avatar);
    else NewTile().SetupTitle(dynamic_cast<const ProfileUnlockables_Title&>(*one));
  }
}

void UnlockedItems::ShowFighter(CharacterNameID fighter) {
  auto& made = NewTile();
  made.SetupFighter(fighter);
  made.node->SetAsFirst();
}

SCENE_NAMES(UnlockedItems, delay, tile, view, list, scrollBar)
