// The card on the loading screen before a battle: the two fighters, each on their side, and a sentence about the
// opponent.
#pragma once
#include "engine/ui/label.h"
#include "game/characters/character_avatar_controller.h"
#include "game/characters/posed_fighter.h"

class LoadingDuel : public Component {
public:
  // True for 2 s after the card appears, or until a touch. Call it every frame to detect the touch.
  static bool IsPlayerReading();

  void OnEnable() override;

private:
  Ref<PosedFighter> left, right;
  Ref<Label> leftName, rightName, about;
  Ref<CharacterAvatarController> face;  // portrait beside the sentence

  SCENE_COMPONENT(LoadingDuel, Component)
};
