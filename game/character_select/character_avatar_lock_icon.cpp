#include "game/character_select/character_avatar_lock_icon.h"

#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "game/foundation/char_name_id_converter.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/character_data.h"
#include "game/player_data/owned_characters.h"
#include "game/widgets/pulses.h"

void CharacterAvatarLockIcon::UpdateIconLockStatus() {
  const bool locked = IsCharacterLocked(charNameID), inLanMatch = Character_GlobalInfo::inLanMatch();
  const bool opponentWaits = inLanMatch || IsOnline(Character_GlobalInfo::gameMode);
  auto bounce = node->Get<ButtonBounce>();
  const bool opponentsSide = inLanMatch && bounce && bounce->isRightSideCharacter();
  if (auto button = node->Get<Button>())
    button->interactable = canSelect && !opponentsSide && (!locked || lockedAreSelectable.value_or(!opponentWaits));
  if (!lockIconObject) CreateIcon();
  lockIconObject->SetActive(locked && !opponentsSide && charNameID != CharacterNameID::UNKNOWN);
}

void CharacterAvatarLockIcon::CreateIcon() {
  lockIconObject = new Node(CharNameIDConverter::ToString(charNameID) + "_Lock_Icon", node);
  lockIconObject->rect = std::make_unique<RectPlace>();
  auto icon = lockIconObject->Add<Image>();
  const bool squid = CharNameIDConverter::GetClan(charNameID) == CharacterClan::IKA;
  icon->picture = Get<Picture>(std::string("Characters/LockIcons/LockIcon_") + (squid ? "Ika" : "Tako"));
  icon->TakePictureSize();
  icon->touchable = false;
}

void CharacterAvatarLockIcon::OnInviteUnlock() {
  if (charNameID == CharacterNameID::IKA_ARTIST) UpdateIconLockStatus();
}

void CharacterAvatarLockIcon::OnEnable() {
  Listen(*CharacterHelper::OnCelebLockStateChanged, &CharacterAvatarLockIcon::UpdateIconLockStatus);
}

SCENE_NAMES(CharacterAvatarLockIcon, charNameID)
