#include "game/battle_model/hud/in_game_avatar_setter.h"

#include "engine/scene/scene.h"
#include "game/characters/character_avatar_controller.h"
#include "game/foundation/character_global_info.h"
#include "game/player_data/adventure_records.h"

InGameAvatarSetter* InGameAvatarSetter::instance() { return FindFirst<InGameAvatarSetter>(); }

static void ShowType(const Ref<Image>& icon, CharacterNameID id) {
  if (!icon) return;
  icon->picture = CharacterAssetLoader::LoadResource_CharacterStatTypeIcon(id);
  icon->node->SetActive(true);
}

void InGameAvatarSetter::SetupAvatar() {
  const GameMode mode = Character_GlobalInfo::gameMode;
  const bool ringBattle = ActiveScene() == "PlayScene";
  if (!ringBattle && mode != GameMode::PVP_LOCAL) return;
  const CharacterNameID player = Character_GlobalInfo::GetMainPlayer().ID,
                        opponent = Character_GlobalInfo::GetOpponentPlayer().ID;
  const bool inked = ringBattle && GetAdventureProgressForCurrentCharacter().GetCurrentLevelData().InkPercentage >= 100;
  LoadFromBundle(VS_char_Image_CPU, opponent, inked);
  LoadFromBundle(VS_char_Image_Player, player, false);

  ShowType(playerChar_TypeIcon, player);
  if (!ringBattle || mode == GameMode::ADVENTURE_EXTREME) ShowType(opponentChar_TypeIcon, opponent);
  else if (opponentChar_TypeIcon && (mode == GameMode::ADVENTURE_NORMAL || mode == GameMode::ADVENTURE_PUZZLE))
    opponentChar_TypeIcon->node->SetActive(false);
}

void InGameAvatarSetter::LoadFromBundle(const Ref<CharacterAvatarController>& avatar, CharacterNameID charNameID,
                                        bool inked) {
  if (!avatar) return;
  CharacterAssetLoader::Get(charNameID, this, [this, avatar, charNameID, inked](CharacterAssetLoader& loader) {
    avatar->characterID = charNameID;
    avatar->SetAvatar(inked ? loader.LoadAvatar_MainInked() : loader.LoadAvatar_Main());
    avatar->AutoSetBg();
    if (charNameID == Character_GlobalInfo::GetOpponentPlayer().ID) inkedOpponentAvatar = loader.LoadAvatar_MainInked();
  });
}

void InGameAvatarSetter::SetOpponentAsInked() {
  if (VS_char_Image_CPU) VS_char_Image_CPU->SetAvatar(inkedOpponentAvatar.Get());
}

SCENE_NAMES(InGameAvatarSetter, VS_char_Image_CPU, VS_char_Image_Player, playerChar_TypeIcon, opponentChar_TypeIcon)
