// The faces of both fighters in the ring battle, and the signs of how they play; those also where two share a screen.
#pragma once
#include "engine/ui/image.h"
#include "game/foundation/character_name_id.h"

class CharacterAvatarController;

class InGameAvatarSetter : public Component {
public:
  static InGameAvatarSetter* instance();  // of the scene; null when it has none

  Ref<CharacterAvatarController> VS_char_Image_CPU, VS_char_Image_Player;  // a scene may have portraits of its own
  Ref<Image> playerChar_TypeIcon, opponentChar_TypeIcon;

  void SetupAvatar();
  void SetOpponentAsInked();

  void OnCreate() override { SetupAvatar(); }

private:
  void LoadFromBundle(const Ref<CharacterAvatarController>& avatar, CharacterNameID charNameID, bool inked);

  Ref<Picture> inkedOpponentAvatar;  // once the opponent was read

  SCENE_COMPONENT(InGameAvatarSetter, Component)
};
